/*
 * Tests the search on two levels. The first group passes handmade tracks to the ranking rules,
 * which need no store. The second creates a store with prepared answers, dispatches search
 * operations and checks the state that results. Answers are keyed by method and path; one that is
 * a function can read the query, wait or refuse, so a test decides which response comes last or
 * fails. `sentTo` returns the requests to a path, which shows whether a search was repeated or
 * spared.
 */
import { describe, expect, it } from 'vitest';
import { fetchMyPlaylists } from '../library/libraryOperations';
import { fetchStation } from '../stations/stationOperations';
import { contentCreated } from '../store/serviceEvents';
import { createTestStore, refuse, type Answers, type FakeRequest } from '../store/testStore';
import { normalizeSearchTitle } from '../tracks/trackRecords';
import {
  fetchMoreSongs,
  fetchOutsideSongs,
  fetchResults,
  fetchSearch,
  fetchSongs,
  fetchStations,
} from './searchOperations';
import { searchHistoryActions } from './searchHistorySlice';
import { mergeExternalTitles, pickTopResult, promoteExternalMatches } from './searchRules';
import { selectHasSearched, selectSearchStatus, selectSongsStatus } from './searchSelectors';

/**
 * The title defaults to the id, for tracks whose title doesn't matter.
 */
const own = (id: string, title = id) => normalizeSearchTitle({ _id: id, title });
const outside = (id: string, title = id) => normalizeSearchTitle({ _id: id, title, source: 'spotify' });
const ids = (list: { id: string }[]) => list.map(({ id }) => id);

describe('ranking', () => {
  const catalogue = [own('c1', 'my sun'), own('c2', 'rain')];
  // These tracks match "sun" with the scores 5, 3, 3, 3, 3 and 1.
  const found = [
    outside('o5', 'Sun'),
    ...['o3a', 'o3b', 'o3c', 'o3d'].map(id => outside(id, `sunny ${id}`)),
    { ...outside('o1', 'moon'), artistName: 'The Suns' },
  ];

  // In the first case o3d scores as high as o3c, but the four places are taken. In the second,
  // `found.slice(0, 1)` is o5 and `found.slice(5)` is o1: o1 is left out although three places are
  // free, and c3 follows the own tracks of the first list.
  it.each([
    {
      name: 'at most four other tracks come first',
      lists: [[...catalogue, ...found], []],
      expected: ['o5', 'o3a', 'o3b', 'o3c', 'c1', 'c2'],
    },
    {
      name: 'new tracks of the second list follow',
      lists: [catalogue, [...found.slice(0, 1), own('c3'), ...found.slice(5)]],
      expected: ['o5', 'c1', 'c2', 'c3'],
    },
    {
      name: 'without own tracks the best four stay',
      lists: [found, []],
      expected: ['o5', 'o3a', 'o3b', 'o3c'],
    },
    {
      name: 'duplicates are shown once',
      lists: [found.slice(0, 1), found.slice(0, 1)],
      expected: ['o5'],
    },
  ])('$name', ({ lists: [first = [], second = []], expected }) => {
    // The spaces and capitals in the query must not change the result.
    expect(ids(mergeExternalTitles(first, second, ' SUN '))).toEqual(expected);
  });

  it("moves better matches of other catalogues to the top in a playlist's search", () => {
    // Unlike in the merged lists above, nothing is dropped here: all eight tracks remain. The five
    // with a score of 3 or more move up, while o1 with its score of 1 stays behind the own tracks.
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
    // Checks identity, not equality: if no track has to move, the same array comes back.
    expect(promoteExternalMatches(found, 'sun')).toBe(found);
  });

  it('prefers an exact name to a title that starts with the query', () => {
    const candidates = [own('t1', 'Jazz for two'), { id: 'p1', name: 'jazz' }];
    // The exact name wins although it is second in the list and the query is written with a
    // capital.
    expect(pickTopResult(candidates, 'Jazz')?.id).toBe('p1');
    // A blank query matches nothing better than anything else, so the first candidate is taken.
    expect(pickTopResult(candidates, ' ')?.id).toBe('t1');
    expect(pickTopResult([], 'jazz')).toBeNull();
  });
});

/**
 * An empty answer to a search with all of its lists; a test replaces those that it needs.
 */
const found = (lists: object = {}) => ({
  titles: [],
  stations: [],
  playlists: [],
  preMadeStations: [],
  preMadePlaylists: [],
  ...lists,
});
/**
 * Id and name are the same, so that the expected ids below can be read as names.
 */
const named = (...names: string[]) => names.map(name => ({ _id: name, name }));

/** Holds responses back until `release` is called. */
function holdAnswers() {
  // Each call of `hold` adds a promise that stays open until `release`. Calling `release` again
  // does no harm, since a resolved promise ignores it, but a later `hold` needs a new call.
  const held: (() => void)[] = [];
  const hold = () => new Promise<void>(resolve => held.push(resolve));
  return { hold, release: () => held.forEach(answer => answer()) };
}

describe('the search state', () => {
  it('contains the results of the newest query, whichever response is last', async () => {
    const { hold, release } = holdAnswers();
    const { store } = createTestStore({
      answers: {
        'GET /search': async ({ query }: FakeRequest) => {
          const q = query.get('q') ?? '';
          // Only the responses for 'a' wait, so they arrive after those for 'b'.
          if (q === 'a') await hold();
          return found({ titles: [{ _id: `${q}1`, title: q }], stations: named(`${q}-station`) });
        },
      },
    });
    const search = (text: string) =>
      Promise.all([store.dispatch(fetchSearch(text)), store.dispatch(fetchSongs(text))]);
    // Not awaited here, because it can't end before `release`.
    const first = search('a');
    await search('b');
    release();
    await first;
    const state = store.getState().search;
    // One title doesn't fill a page, so there is no offset for more songs.
    expect(state).toMatchObject({ query: 'b', moreSongsFrom: null, top: { id: 'b1' } });
    expect(ids(state.songs)).toEqual(['b1']);
    expect(ids(state.stations)).toEqual(['b-station']);
  });

  it('shows our own results while other catalogues are still searched, and then adds theirs', async () => {
    const { hold, release } = holdAnswers();
    const { store } = createTestStore({
      answers: {
        'GET /search': found({ titles: [{ _id: 'c1', title: 'the sun' }], playlists: named('sunny') }),
        'POST /playlists/search': async () => {
          await hold();
          return { titles: [{ _id: 'o1', title: 'sun', source: 'spotify' }] };
        },
      },
    });
    // Not awaited, since the response of the other catalogues is still held back.
    store.dispatch(fetchResults('sun'));
    await expect.poll(() => selectHasSearched(store.getState())).toBe(true);
    // Before that response, 'sunny' is the top result because it starts with the query, while 'the
    // sun' only contains it.
    expect(store.getState().search).toMatchObject({ top: { id: 'sunny' }, songs: [{ id: 'c1' }] });
    release();
    await expect.poll(() => ids(store.getState().search.songs)).toEqual(['o1', 'c1']);
    // The title of o1 equals the query, so it replaces 'sunny' at the top.
    expect(store.getState().search.top).toMatchObject({ id: 'o1' });
  });

  it('the top result may be a pre-made playlist, even if three of the user match, too', async () => {
    const { store } = createTestStore({
      state: { auth: { canHandlePreMadePlaylists: true } },
      answers: {
        'GET /search': found({
          playlists: named('jazz am', 'jazz pm', 'jazz x'),
          preMadePlaylists: named('jazz'),
        }),
      },
    });
    // The user's three playlists only start with the query; the pre-made one has exactly that
    // name.
    await store.dispatch(fetchSearch('jazz'));
    expect(store.getState().search.top).toMatchObject({ id: 'jazz' });
  });

  it('keeps the complete list of stations if the general search ends later', async () => {
    const stations = named('s1', 's2', 's3');
    const { store, sentTo } = createTestStore({
      state: { auth: { canHandlePreMadeStations: true } },
      answers: { 'GET /search': found({ stations, preMadeStations: named('pre') }) },
    });
    await store.dispatch(fetchSearch('x'));
    // The general search shows just one of the user's three stations, next to the pre-made one.
    expect(ids(store.getState().search.stations)).toEqual(['s1', 'pre']);
    await store.dispatch(fetchStations('x'));
    // The stations for 'x' are already complete, so this second call must not send a request. The
    // filter tells these requests from those of the general search.
    await store.dispatch(fetchStations('x'));
    expect(
      sentTo('GET /search').filter(({ query }) => query.get('filters') === 'station,preMadeStations'),
    ).toHaveLength(1);

    // For a new query both requests start together. The short list of the general search must not
    // replace the complete one.
    await Promise.all([store.dispatch(fetchStations('y')), store.dispatch(fetchSearch('y'))]);
    expect(ids(store.getState().search.stations)).toEqual(['s1', 's2', 's3', 'pre']);
  });

  it("contains the user's station that matches best", async () => {
    // The better match is second, so taking the first station of the answer would fail this test.
    const stations = named('rooftop summer', 'rooftop');
    const { store } = createTestStore({ answers: { 'GET /search': found({ stations }) } });
    await store.dispatch(fetchSearch('Rooftop'));
    expect(store.getState().search).toMatchObject({ top: { id: 'rooftop' }, stations: [{ id: 'rooftop' }] });
  });

  it('repeats a refused search with another filter', async () => {
    const { store, sentTo } = createTestStore({
      answers: {
        'GET /search': ({ query }: FakeRequest) =>
          query.get('filters')?.startsWith('title,') ? found({ playlists: named('p') }) : refuse(400),
      },
    });
    // The first request gets status 400, as its filter doesn't start with 'title,'. The second one
    // does and is answered, which makes two requests in total.
    await store.dispatch(fetchSearch('x'));
    expect(ids(store.getState().search.playlists)).toEqual(['p']);
    expect(sentTo('GET /search')).toHaveLength(2);
  });

  it('contains no pre-made media that the user may not open', async () => {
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
    // q1 is missing because the state forbids pre-made playlists, while m1 stays because pre-made
    // stations are allowed.
    expect([...ids(playlists), ...ids(stations)]).toEqual(['p1', 'm1']);
  });

  it("shows the user's copy instead of the pre-made station", async () => {
    const { store } = createTestStore({
      state: { auth: { canHandlePreMadeStations: true } },
      answers: {
        'GET /search': found({
          stations: [{ _id: 'copy', name: 'x', preMadeOriginId: 'm1' }],
          preMadeStations: named('m1', 'm2'),
        }),
      },
    });
    await store.dispatch(fetchSearch('x'));
    // 'copy' names m1 as its origin and takes its place; m2 has no copy and remains.
    expect(ids(store.getState().search.stations)).toEqual(['copy', 'm2']);
  });

  it('removes a deleted station, also from the recent searches', async () => {
    const answers: Answers = {
      'GET /search': found({ stations: named('x', 'xy') }),
      'GET /stations/x': refuse(404),
    };
    const { store } = createTestStore({ answers });
    // The general search alone would show only one of the two stations, so the complete list is
    // loaded as well.
    await Promise.all([store.dispatch(fetchSearch('x')), store.dispatch(fetchStations('x'))]);
    const { stations } = store.getState().search;
    stations.forEach(item => store.dispatch(searchHistoryActions.setItem(item)));
    // The 404 for this station is what tells the store that it no longer exists.
    await store.dispatch(fetchStation('x'));
    await expect.poll(() => ids(store.getState().searchHistory.items)).toEqual(['xy']);
    // Once 'x' is gone, the top result moves on to 'xy'.
    expect(store.getState().search).toMatchObject({ top: { id: 'xy' }, stations: [{ id: 'xy' }] });
  });

  it('updates the name of a renamed playlist, also in the recent searches', async () => {
    const answers: Answers = {
      'GET /search': found({ playlists: [{ _id: 'p', name: 'x' }] }),
      'GET /playlists': [{ _id: 'p', name: 'new' }],
    };
    const { store } = createTestStore({ answers });
    await store.dispatch(fetchSearch('x'));
    store.getState().search.playlists.forEach(item => store.dispatch(searchHistoryActions.setItem(item)));
    await store.dispatch(fetchMyPlaylists());
    const { search, searchHistory } = store.getState();
    // The new name is expected in three places: the top result, the list of playlists and the
    // recent searches.
    expect([search.top, ...search.playlists, ...searchHistory.items]).toMatchObject(
      Array(3).fill({ name: 'new' }),
    );
  });

  it('repeats the same search after the library has changed', async () => {
    const answers: Answers = { 'GET /search': found() };
    const { store } = createTestStore({ answers });
    const search = () => Promise.all([store.dispatch(fetchSearch('x')), store.dispatch(fetchStations('x'))]);
    await search();
    // The store reads `answers` at each request, so replacing an entry changes what the next
    // search finds.
    answers['GET /search'] = found({ stations: named('x'), playlists: named('x') });
    // Without this event the query would count as already answered.
    store.dispatch(contentCreated({ type: 'station', id: 'x' }));
    await store.dispatch(fetchSearch('x'));
    expect(store.getState().search).toMatchObject({ stations: [{ id: 'x' }], playlists: [{ id: 'x' }] });

    answers['GET /search'] = found({ stations: named('x', 'xy') });
    // The complete list of stations hasn't been loaded since the event, so it must be requested
    // again too: 'xy' can come only from there.
    await search();
    expect(ids(store.getState().search.stations)).toEqual(['x', 'xy']);
  });

  it('loads more tracks until a page is not full', async () => {
    // Numbers the tracks from the offset: page(50, 12) gives t50 to t61.
    const page = (from: number, count: number) =>
      Array.from({ length: count }, (_, at) => ({ _id: `t${from + at}`, title: 'my song' }));
    const { store } = createTestStore({
      answers: {
        // The page then shows a track of another catalogue, which the service doesn't count for `offset`.
        'POST /playlists/search': { titles: [{ _id: 'o1', title: 'song', source: 'spotify' }] },
        'GET /search': ({ query }: FakeRequest) =>
          found({ titles: query.has('offset') ? page(Number(query.get('offset')), 12) : page(0, 50) }),
      },
    });
    await store.dispatch(fetchSongs('song'));
    await store.dispatch(fetchOutsideSongs('song'));
    // The page shows 51 tracks by now, but the offset counts only the 50 of the service. With 51,
    // t50 would be skipped.
    expect(store.getState().search.moreSongsFrom).toBe(50);
    await store.dispatch(fetchMoreSongs('song'));
    const { songs, moreSongsFrom } = store.getState().search;
    // 1 + 50 + 12 = 63 tracks. o1 is at index 0 and t0 to t49 are at 1 to 50, so t50 is at 51.
    // Twelve tracks don't fill a page, which ends the loading.
    expect([songs.length, moreSongsFrom, songs[51]?.id]).toEqual([63, null, 't50']);
  });

  it('repeats only the request that has failed', async () => {
    // Affects only requests whose filter is exactly 'title', the search for songs. The general
    // search is answered all the time.
    let isDown = true;
    const { store, sentTo } = createTestStore({
      answers: {
        'POST /playlists/search': { titles: [{ _id: 'o1', title: 'sunday', source: 'spotify' }] },
        'GET /search': ({ query }: FakeRequest) =>
          isDown && query.get('filters') === 'title'
            ? refuse(503)
            : found({ titles: [{ _id: 'c1', title: 'sun' }] }),
      },
    });
    const readStatus = () => [
      selectSearchStatus(store.getState(), 'search'),
      selectSearchStatus(store.getState(), 'songs'),
      selectSongsStatus(store.getState()),
    ];
    store.dispatch(fetchResults('sun'));
    // The songs count as filled although their own request has failed, because the other
    // catalogues have delivered o1.
    await expect.poll(readStatus).toEqual(['answered', 'failed', 'filled']);
    const before = sentTo('GET /search').length;
    isDown = false;
    store.dispatch(fetchResults('sun'));
    // With c1, whose title equals the query, o1 is no longer among the songs.
    await expect.poll(() => ids(store.getState().search.songs)).toEqual(['c1']);
    // The one additional request is that for the songs; the general search and the other
    // catalogues had succeeded and are not asked again.
    expect(sentTo('GET /search')).toHaveLength(before + 1);
    expect(sentTo('POST /playlists/search')).toHaveLength(1);
  });
});
