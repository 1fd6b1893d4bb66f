import { describe, expect, it } from 'vitest';
import { userRecognized } from '../auth/authActions';
import { genreInfoKey } from '../enums/enumRules';
import { hasFailed } from '../store/followLoad';
import { createTestStore, refuse, type FakeRequest } from '../store/testStore';
import {
  fetchBusinessTypeAvailability,
  fetchGenreBusinessTypeContent,
  fetchGenreTracks,
  fetchTracksByBpm,
} from './genreOperations';
import { genreActions } from './genreSlice';

it.each([
  ['rock', 'rockInfo'],
  ['hip-hop', 'hipHopInfo'],
  ['r&b', 'rnbInfo'],
])('the description of %s has the key %s', (genre, key) => expect(genreInfoKey(genre)).toBe(key));

const businessTypes = [
  { name: 'bar', oldName: 'pub', image: '', genres: ['rock'] },
  { name: 'spa', image: '' },
];

function holdAnswer() {
  let answer = () => {};
  const promise = new Promise<void>(resolve => (answer = resolve));
  return { promise, answer: () => answer() };
}

/**
 * The id of each pre-made item contains the requested genre and business type. `held` delays responses: its keys are
 * genres, tempos or business types.
 */
function openPages(held: Record<string, Promise<void>> = {}) {
  return createTestStore({
    state: {
      auth: {
        canHandlePreMadeStations: true,
        canHandlePreMadePlaylists: false,
        user: { id: 'u', email: '', role: 'location', business_type: 'pub' },
      },
      enums: { businessTypes },
    },
    answers: {
      'GET /tracks': async ({ query }: FakeRequest) => {
        const name = query.get('genres[]') ?? query.get('bpmRange[]') ?? '';
        await held[name];
        return [{ _id: name }];
      },
      'GET /search': async ({ query }: FakeRequest) => {
        const businessType = query.get('businessType');
        await held[businessType ?? ''];
        const preMadeStations = [{ _id: [query.get('genres[]'), businessType].filter(Boolean).join(' ') }];
        return { titles: [], stations: [], playlists: [], preMadePlaylists: [], preMadeStations };
      },
    },
  });
}

describe('a page', () => {
  it("shows the tracks and stations of the genre, and stations for the user's business type", async () => {
    const { store, sentTo } = openPages();
    await store.dispatch(fetchGenreTracks('rock'));
    const kinds = sentTo('GET /search').map(({ query }) => query.get('filters'));
    expect(kinds).toEqual(['preMadeStations', 'preMadeStations']); // this user may not see playlists
    expect(store.getState().genre).toMatchObject({
      loading: false,
      tracks: [{ id: 'rock' }],
      stations: [{ id: 'rock' }],
      playlists: [],
      businessTypeStations: [{ id: 'pub', stations: [{ id: 'rock pub' }] }],
      businessTypePlaylists: [],
    });
  });

  it('has failed if nothing could be loaded', async () => {
    const { store } = createTestStore({
      answers: { 'GET /tracks': refuse(500), 'GET /search': refuse(500) },
    });
    await store.dispatch(fetchGenreTracks('rock'));
    expect(hasFailed(store.getState().genre.loads, 'page')).toBe(true);
  });

  it('keeps its content while it is reloaded', async () => {
    const { store } = openPages();
    await store.dispatch(fetchTracksByBpm([100, 120]));
    const reload = store.dispatch(fetchTracksByBpm([100, 120]));
    expect(store.getState().genre).toMatchObject({ tracks: [{ id: '100' }], loading: true });
    await reload;
  });

  it('sends no business type if that of the user is empty', async () => {
    const { store, sentTo } = openPages();
    store.dispatch(userRecognized({ id: 'u', email: '', role: 'location', business_type: '' }));
    await store.dispatch(fetchTracksByBpm([100, 120]));
    expect(sentTo('GET /search').map(({ query }) => query.has('businessType'))).toEqual([false]);
  });

  it('shows what was opened last, also if the first page responds later', async () => {
    const { promise, answer } = holdAnswer();
    const { store, sentTo } = openPages({ rock: promise });
    const first = store.dispatch(fetchGenreTracks('rock'));
    await Promise.all([
      store.dispatch(fetchTracksByBpm([100, 120])),
      store.dispatch(fetchTracksByBpm([100, 120])),
    ]);
    answer();
    await first;
    expect(sentTo('GET /tracks')).toHaveLength(2);
    expect(store.getState().genre).toMatchObject({ tracks: [{ id: '100' }], loading: false });

    const left = store.dispatch(fetchGenreTracks('rock'));
    store.dispatch(genreActions.clearData());
    await left;
    expect(store.getState().genre.tracks).toEqual([]);
  });
});

it('keeps the rows of the business types that are still selected, whichever loads first', async () => {
  const { promise, answer } = holdAnswer();
  const { store } = openPages({ slow: promise });
  const choose = (businessTypeId: string) =>
    store.dispatch(fetchGenreBusinessTypeContent({ genreId: 'pop', businessTypeId }));
  const slow = choose('slow');
  const others = [choose('bar'), choose('dropped')];
  store.dispatch(genreActions.removeBusinessTypeFilter('dropped'));
  expect(store.getState().genre).toMatchObject({
    selectedBusinessTypeIds: ['bar', 'slow'],
    filteringBusinessTypeIds: ['slow', 'bar'],
  });
  await Promise.all(others);
  answer();
  await slow;
  const { filteredBusinessTypeStations, filteringBusinessTypeIds } = store.getState().genre;
  expect(filteredBusinessTypeStations.map(({ id }) => id)).toEqual(['bar', 'slow']);
  expect(filteringBusinessTypeIds).toEqual([]);
});

it('checks business types until enough have content, and the others only when they are needed', async () => {
  const { store, requests } = openPages();
  const look = (wantedCount: number) =>
    store.dispatch(
      fetchBusinessTypeAvailability({ businessTypes: [...businessTypes, ...more], wantedCount }),
    );
  const more = ['gym', 'pub'].map(name => ({ name, image: '', genres: ['pop'] }));
  await look(2);
  const found = { stations: true, playlists: false };
  const first = { bar: found, spa: { stations: false, playlists: false }, gym: found };
  expect(store.getState().genre.businessTypeAvailability).toEqual(first);
  expect(requests).toHaveLength(2);
  await look(Infinity);
  expect(store.getState().genre.businessTypeAvailability).toEqual({ ...first, pub: found });
  expect(requests).toHaveLength(3);
});

it('sends no more requests when the user has left the page', async () => {
  const { store, sentTo } = openPages();
  const businessTypes = Array.from({ length: 9 }, (_, at) => ({ name: `${at}`, image: '', genres: ['pop'] }));
  const look = store.dispatch(fetchBusinessTypeAvailability({ businessTypes, wantedCount: 9 }));
  look.abort();
  await look;
  await new Promise(done => setTimeout(done, 20));
  expect(sentTo('GET /search').length).toBeLessThan(9);
});
