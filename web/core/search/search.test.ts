import { describe, expect, it } from 'vitest';
import { createTestStore, refuse, type FakeRequest } from '../testStore';
import { mergeExternalTitles, pickTopResult, promoteExternalMatches } from './searchRules';
import { fetchMoreSongs, fetchSearch, fetchSongs, fetchStations } from './searchOperations';
import { normalizeSearchTitle } from '../tracks/trackRecords';

const own = (id: string, title = id) => normalizeSearchTitle({ _id: id, title });
const outside = (id: string, title = id) => normalizeSearchTitle({ _id: id, title, source: 'spotify' });
const ids = (list: { id: string }[]) => list.map(({ id }) => id);

describe('ranking', () => {
  const catalogue = [own('c1', 'my sun'), own('c2', 'rain')];
  // Scores 5, 3, 3, 3, 3 and 1.
  const found = [
    outside('o5', 'Sun'),
    ...['o3a', 'o3b', 'o3c', 'o3d'].map(id => outside(id, `sunny ${id}`)),
    { ...outside('o1', 'moon'), artistName: 'The Suns' },
  ];

  it.each([
    {
      name: 'four outside tracks that beat the catalogue lead it',
      lists: [[...catalogue, ...found], []],
      expected: ['o5', 'o3a', 'o3b', 'o3c', 'c1', 'c2'],
    },
    {
      name: 'outside tracks of the second list join, its own ones do not',
      lists: [catalogue, [...found.slice(0, 1), own('c3')]],
      expected: ['o5', 'c1', 'c2'],
    },
    { name: 'alone, the best four stay', lists: [found, []], expected: ['o5', 'o3a', 'o3b', 'o3c'] },
    {
      name: 'a track in both lists counts once',
      lists: [found.slice(0, 1), found.slice(0, 1)],
      expected: ['o5'],
    },
  ])('$name', ({ lists: [first = [], second = []], expected }) => {
    expect(ids(mergeExternalTitles(first, second, ' SUN '))).toEqual(expected);
  });

  it('inside a playlist moves better outside tracks up and drops nothing', () => {
    expect(ids(promoteExternalMatches([...catalogue, ...found], 'sun'))).toEqual([
      'o5',
      'o3a',
      'o3b',
      'o3c',
      'o3d',
      'c1',
      'c2',
      'o1',
    ]);
    expect(promoteExternalMatches(found, 'sun')).toBe(found);
  });

  it('takes an exact name over an earlier track that only starts with it', () => {
    const candidates = [own('t1', 'Jazz for two'), { id: 'p1', name: 'jazz' }];
    expect(pickTopResult(candidates, 'Jazz')?.id).toBe('p1');
    expect(pickTopResult(candidates, ' ')?.id).toBe('t1');
    expect(pickTopResult([], 'jazz')).toBeNull();
  });
});

const found = (lists: object = {}) => ({
  titles: [],
  stations: [],
  playlists: [],
  preMadeStations: [],
  preMadePlaylists: [],
  ...lists,
});
const named = (...names: string[]) => names.map(name => ({ _id: name, name }));

describe('the search state', () => {
  it('keeps the results of the newest query, whichever answers last', async () => {
    const held: Record<string, () => void> = {};
    const { store } = createTestStore({
      answers: {
        'POST /playlists/search': refuse(500),
        'GET /search': async ({ query }: FakeRequest) => {
          const q = query.get('q') ?? '';
          if (q === 'a') await new Promise<void>(resolve => (held[query.get('filters') ?? ''] = resolve));
          return found({ titles: [{ _id: `${q}1`, title: q }], stations: named(`${q}-station`) });
        },
      },
    });
    const first = store.dispatch(fetchSearch('a'));
    await store.dispatch(fetchSearch('b'));
    for (const release of Object.values(held)) release();
    await first;
    const { search } = store.getState();
    expect(search).toMatchObject({ query: 'b', loading: false, songsTotal: 1, top: { id: 'b1' } });
    expect(ids(search.songs)).toEqual(['b1']);
    expect(ids(search.stations)).toEqual(['b-station']);
  });

  it('leaves the complete list of a section alone when the combined search comes later', async () => {
    const stations = named('s1', 's2', 's3');
    const { store, sentTo } = createTestStore({
      state: { auth: { canHandlePreMadeStations: true } },
      answers: { 'GET /search': found({ stations, preMadeStations: named('pre') }) },
    });
    await store.dispatch(fetchSearch('x'));
    expect(ids(store.getState().search.stations)).toEqual(['s1', 'pre']);
    await store.dispatch(fetchStations('x'));
    await store.dispatch(fetchStations('x'));
    expect(
      sentTo('GET /search').filter(({ query }) => query.get('filters') === 'station,preMadeStations'),
    ).toHaveLength(1);

    await Promise.all([store.dispatch(fetchStations('y')), store.dispatch(fetchSearch('y'))]);
    expect(ids(store.getState().search.stations)).toEqual(['s1', 's2', 's3', 'pre']);
  });

  it('finds nothing pre-made that the user may not open', async () => {
    const all = found({
      playlists: named('p1'),
      preMadePlaylists: named('q1'),
      preMadeStations: named('m1'),
    });
    const { store } = createTestStore({
      state: { auth: { canHandlePreMadeStations: true, canHandlePreMadePlaylists: false } },
      answers: { 'GET /search': all },
    });
    await store.dispatch(fetchSearch('x'));
    const { playlists, stations } = store.getState().search;
    expect([...ids(playlists), ...ids(stations)]).toEqual(['p1', 'm1']);
  });

  it('goes on asking for tracks while full pages come', async () => {
    const page = (from: number, count: number) =>
      Array.from({ length: count }, (_, at) => ({ _id: `t${from + at}`, title: 'my song' }));
    const { store } = createTestStore({
      answers: {
        // Tracks of others stand in the list, but the service doesn't count them.
        'POST /playlists/search': { titles: [{ _id: 'o1', title: 'song', source: 'spotify' }] },
        'GET /search': ({ query }: FakeRequest) =>
          found({ titles: query.get('offset') ? page(Number(query.get('offset')), 12) : page(0, 50) }),
      },
    });
    await store.dispatch(fetchSongs('song'));
    expect(store.getState().search).toMatchObject({ songsTotal: 52, songsLoading: false });
    await store.dispatch(fetchMoreSongs('song'));
    const { songs, songsTotal } = store.getState().search;
    expect([songs.length, songsTotal, songs[51]?.id]).toEqual([63, 63, 't50']);
  });

  it('may ask again after a failure, and shows playable tracks when only outside ones were found', async () => {
    let isDown = true;
    const { store } = createTestStore({
      answers: {
        'POST /playlists/search': { titles: [{ _id: 'o1', title: 'sunday', source: 'spotify' }] },
        'GET /search': () => (isDown ? refuse(503) : found({ titles: [{ _id: 'c1', title: 'sun' }] })),
      },
    });
    await store.dispatch(fetchSearch('sun'));
    expect(store.getState().search).toMatchObject({ loading: false, fetched: { search: false } });
    isDown = false;
    await store.dispatch(fetchSearch('sun'));
    expect(ids(store.getState().search.songs)).toEqual(['c1']);
  });
});
