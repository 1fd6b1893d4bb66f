import { expect, it } from 'vitest';
import { createTestStore, type FakeRequest } from '../testStore';
import { fetchCuratedPlaylists, fetchMoreCuratedPlaylists } from './browseOperations';

it('pages through the pre-made playlists and knows where they end', async () => {
  const { store, sentTo } = createTestStore({
    state: { auth: { canHandlePreMadePlaylists: true } },
    answers: {
      'GET /pre-mades/playlists': ({ query }: FakeRequest) => {
        const page = Number(query.get('page'));
        return Array.from({ length: page === 3 ? 12 : 40 }, (_, at) => ({ _id: `${page}-${at}` }));
      },
    },
  });
  const more = () => store.dispatch(fetchMoreCuratedPlaylists());
  await store.dispatch(fetchCuratedPlaylists());
  expect(store.getState().browse.curatedPlaylistsTotal).toBeUndefined();
  await Promise.all([more(), more()]);
  await more();
  await more();
  expect(sentTo('GET /pre-mades/playlists').map(({ query }) => query.get('page'))).toEqual(['1', '2', '3']);
  expect(store.getState().browse).toMatchObject({
    curatedPlaylistsTotal: 92,
    loadingMoreCuratedPlaylists: false,
  });
});
