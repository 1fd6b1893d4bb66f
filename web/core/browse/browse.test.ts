import { expect, it } from 'vitest';
import { createTestStore, type FakeRequest } from '../store/testStore';
import { fetchCuratedPlaylists, fetchMoreCuratedPlaylists } from './browseOperations';

it('loads the pre-made playlists page by page, without duplicates, until the last one', async () => {
  const { store, sentTo } = createTestStore({
    state: { auth: { canHandlePreMadePlaylists: true } },
    answers: {
      'GET /pre-mades/playlists': ({ query }: FakeRequest) => {
        const page = Number(query.get('page'));
        // A playlist was published after the first page was loaded, so the second page starts with the first one's last
        // item.
        const first = (page - 1) * 40 - (page > 1 ? 1 : 0);
        return Array.from({ length: page === 3 ? 12 : 40 }, (_, at) => ({ _id: `p${first + at}` }));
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
    curatedPlaylistsTotal: 91,
    loadingMoreCuratedPlaylists: false,
  });
});
