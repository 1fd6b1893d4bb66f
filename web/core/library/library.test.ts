import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { userLeft, userRecognized } from '../auth/authActions';
import { normalizePlaylist, type ServedPlaylist } from '../playlists/playlistRecords';
import { playlistsApi } from '../playlists/playlistsApi';
import { fetchSchedule } from '../schedules/scheduleOperations';
import { schedulesApi } from '../schedules/schedulesApi';
import { startSession } from '../service/session';
import { normalizeStation } from '../stations/stationRecords';
import { stationsApi } from '../stations/stationsApi';
import { contentCreated } from '../store/serviceEvents';
import { type Answers, createTestStore, type FakeRequest, refuse } from '../store/testStore';
import * as toasts from '../toasts';
import { tracksApi } from '../tracks/tracksApi';
import { bannedSongsActions } from './bannedSongsSlice';
import { sortLibraryItems } from './libraryRules';
import {
  selectIsSharedWithMe,
  selectLibraryPageItems,
  selectLibraryPanelItems,
  selectMyPlaylists,
} from './librarySelectors';
import { likedSongsActions } from './likedSongsSlice';
import { takeIntoLibrary } from './takeIntoLibrary';
import { yourLibraryActions } from './yourLibrarySlice';

const { fetchLikeSongs, removeSong, setTrackLiked } = likedSongsActions;
const { fetchMyPlaylists, fetchMySchedules, fetchMySharedPlaylists, fetchMyStations, setPageFilter } =
  yourLibraryActions;

beforeEach(() => void vi.spyOn(toasts, 'showErrorToast').mockReturnValue());

const userOf = (id: string) => ({ id, email: '', role: 'location' as const });

function createHeld(answer: unknown) {
  let release = () => {};
  const held = new Promise(resolve => {
    release = () => resolve(answer);
  });
  return { held: () => held, release: () => release() };
}

it.each([
  { what: 'lists', songs: { songs: [{ id: 'secret' }] }, stations: [{ id: 'secret' }] },
  { what: 'failures', songs: refuse(500), stations: refuse(500) },
])('late $what of the former user do not reach the next user', async ({ songs, stations }) => {
  const held = { songs: createHeld(songs), stations: createHeld(stations) };
  const answers: Answers = { 'GET /liked': held.songs.held, 'GET /stations': held.stations.held };
  const { store, requests } = createTestStore({ answers, state: { auth: { user: userOf('first') } } });
  const loads = [store.dispatch(fetchLikeSongs()), store.dispatch(fetchMyStations())];
  await vi.waitFor(() => expect(requests).toHaveLength(2));

  startSession('next-token');
  store.dispatch(userLeft());
  held.songs.release();
  held.stations.release();
  await Promise.all(loads);

  const { likedSongs, yourLibrary } = store.getState();
  expect(likedSongs).toMatchObject({ items: [], ownerUserId: null, hasFetched: false });
  expect(yourLibrary).toMatchObject({ myStations: [], ownerUserId: null, myStationsLoading: true });
  expect(toasts.showErrorToast).not.toHaveBeenCalled();
});

it('creates a separate copy for a user who signs in while the former user waits for one', async () => {
  const answers = {
    'POST /stations/from-pre-made': ({ headers }: FakeRequest) => ({ id: headers.get('Authorization') }),
    'GET /stations': [],
  };
  const { store } = createTestStore({ answers });
  const former = store.dispatch(takeIntoLibrary('station', 'premade'));
  former.catch(() => {});
  startSession('bob');
  await expect(store.dispatch(takeIntoLibrary('station', 'premade'))).resolves.toMatchObject({
    id: 'Bearer bob',
  });
  await expect(former).rejects.toMatchObject({ name: 'AbortError' });
});

it.each([
  { library: "can't be loaded", list: refuse(503), copies: [], made: 0 },
  { library: 'lists it late', list: [], copies: ['new', 'new'], made: 1 },
  {
    library: 'already has one of another computer',
    list: [{ _id: 'c', preMadeOriginId: 'p' }],
    copies: ['c', 'c'],
    made: 0,
  },
])('creates at most one copy of a pre-made item if the library $library', async ({ list, copies, made }) => {
  const { store, sentTo } = createTestStore({
    answers: { 'GET /stations': list, 'POST /stations/from-pre-made': { _id: 'new' }, 'GET /zones': [] },
  });
  const taken: string[] = [];
  for (let presses = 0; presses < 2; presses += 1) {
    await store.dispatch(takeIntoLibrary('station', 'p')).then(
      ({ id }) => taken.push(id),
      () => {},
    );
    await store.dispatch(fetchMyStations());
  }
  expect(taken).toEqual(copies);
  expect(sentTo('POST /stations/from-pre-made')).toHaveLength(made);
});

it('creates a copy for each of two pre-made items that are added while the library is loading', async () => {
  let loads = 0;
  const { store } = createTestStore({
    answers: {
      'GET /stations': () => new Promise(resolve => setTimeout(resolve, (loads += 1) * 10, [])),
      'POST /stations/from-pre-made': ({ body }) => ({
        id: `copy of ${(body as { preMadeStationId: string }).preMadeStationId}`,
      }),
    },
  });
  const copies = ['p', 'q'].map(id => store.dispatch(takeIntoLibrary('station', id)));
  expect(await Promise.all(copies)).toMatchObject([{ id: 'copy of p' }, { id: 'copy of q' }]);
  expect(loads).toBe(2);
});

it('lists a new item once, also if a reload brings it before the create request ends', async () => {
  const { store } = createTestStore({ answers: { 'GET /stations': [{ id: 's' }], 'GET /zones': [] } });
  await store.dispatch(fetchMyStations());
  store.dispatch(contentCreated({ type: 'station', id: 's', item: normalizeStation({ id: 's' }) }));
  expect(store.getState().yourLibrary.myStations).toHaveLength(1);
});

it('reloads the library once after several edits, when the service lists them', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  let name = 'Old';
  const { store, sentTo } = createTestStore({
    answers: {
      'GET /playlists': () => [{ id: 'p', name }],
      'PATCH /playlists/p': () => void setTimeout(() => (name = 'New'), 1_000),
    },
  });
  await store.dispatch(fetchMyPlaylists());
  await playlistsApi.updatePlaylist('p', { name: 'Newer' });
  await playlistsApi.updatePlaylist('p', { name: 'New' });
  await vi.advanceTimersByTimeAsync(2_000);
  expect(store.getState().yourLibrary.myPlaylists).toMatchObject([{ name: 'New' }]);
  expect(sentTo('GET /playlists')).toHaveLength(2);
});

it.each([
  { list: 'myStations', path: '/stations', make: () => stationsApi.createStation({}) },
  { list: 'myPlaylists', path: '/playlists', make: () => playlistsApi.createPlaylist('Copy') },
  { list: 'mySchedules', path: '/calendars', make: () => schedulesApi.createSchedule('Copy') },
  {
    list: 'mySchedules',
    path: '/calendars',
    copy: '/calendars/c/duplicate',
    make: () => schedulesApi.duplicateSchedule('c', {}),
  },
] as const)(
  '$list contains a new item although the response of the create request was lost',
  async ({ list, path, make, ...given }) => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    let listed: object[] = [];
    const { store } = createTestStore({
      answers: {
        [`GET ${path}`]: () => listed,
        [`POST ${'copy' in given ? given.copy : path}`]: () => {
          setTimeout(() => (listed = [{ id: 'new' }]), 1_000);
          return refuse(502);
        },
      },
    });
    await expect(make()).rejects.toThrow('502');
    await vi.advanceTimersByTimeAsync(2_000);
    expect(store.getState().yourLibrary[list]).toMatchObject([{ id: 'new' }]);
  },
);

it('a list stays visible if its reload fails, and an error message is shown', async () => {
  const answers: Answers = { 'GET /stations': [{ id: 's' }] };
  const { store } = createTestStore({ answers });
  await store.dispatch(fetchMyStations());
  const before = store.getState().yourLibrary.myStations;
  answers['GET /stations'] = refuse(500);
  await store.dispatch(fetchMyStations());
  expect(store.getState().yourLibrary.myStations).toBe(before);
  expect(toasts.showErrorToast).toHaveBeenCalledWith(expect.any(String), 'fetch-my-stations-error');
});

it("the user's own playlists are not listed as shared by others", async () => {
  const answers: Answers = {
    'GET /playlists/shared': [
      { id: 'own', owner: { _id: 'u' } },
      { id: 'brand', owner: { _id: 'b' } },
    ],
  };
  const { store } = createTestStore({ answers, state: { auth: { user: userOf('u') } } });
  await store.dispatch(fetchMySharedPlaylists());
  expect(store.getState().yourLibrary.mySharedPlaylists.map(({ id }) => id)).toEqual(['brand']);
});

it.each([
  { owner: { _id: 'u' }, isOthers: false },
  { owner: { id: 'u', company_name: 'Velmira' }, isOthers: false },
  { owner: 'u', isOthers: false },
  { owner: { company_name: 'Velmira' }, isOthers: false },
  { owner: undefined, isOthers: false },
  { owner: 'b', isOthers: true },
  { owner: { id: 'b' }, isOthers: true },
  { owner: { id: 'b' }, isBrandAdmin: true, isOthers: false },
  { owner: undefined, shared: ['p'], isOthers: true },
])(
  'a playlist with the owner $owner belongs to another user: $isOthers',
  ({ owner, isOthers, isBrandAdmin = false, shared = [] }) => {
    const { store } = createTestStore({
      state: {
        auth: { user: { ...userOf('u'), isBrandAdmin } },
        yourLibrary: { mySharedPlaylists: shared.map(id => normalizePlaylist({ id })) },
      },
    });
    // `sharedWith` doesn't tell whose playlist it is: it may also contain the user's own location.
    const playlist = normalizePlaylist({ id: 'p', owner, sharedWith: ['u'] } as ServedPlaylist);
    expect(selectIsSharedWithMe(store.getState(), playlist)).toBe(isOthers);
  },
);

it('an item that another computer has deleted disappears from the list when its page fails to load', async () => {
  const answers: Answers = { 'GET /calendars': [{ _id: 'gone' }, { _id: 'kept' }] };
  const { store } = createTestStore({ answers });
  await store.dispatch(fetchMySchedules());
  answers['GET /calendars'] = [{ _id: 'kept' }];
  await store.dispatch(fetchSchedule('gone'));
  await vi.waitFor(() => expect(store.getState().yourLibrary.mySchedules).toMatchObject([{ id: 'kept' }]));
});

it.each([
  { list: 'likedSongs', load: fetchLikeSongs },
  { list: 'bannedSongs', load: bannedSongsActions.fetchBannedSongs },
] as const)('$list are loaded in a second attempt after a 503', async given => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const served = [refuse(503), { songs: [{ id: 't' }] }];
  const answer = () => served.shift();
  const { store } = createTestStore({ answers: { 'GET /liked': answer, 'GET /banned': answer } });
  const load = store.dispatch(given.load());
  await vi.runAllTimersAsync();
  await load;
  expect(store.getState()[given.list].ids).toEqual({ t: true });
});

it('edits that are made while the liked tracks are loading are kept', async () => {
  const { held, release } = createHeld({ songs: [{ id: 'old' }, { id: 'kept', title: 'Kept' }] });
  const state = {
    likedSongs: { items: [{ id: 'old' }], ids: { old: true as const }, total: 1, hasFetched: true },
  };
  const { store, requests } = createTestStore({ answers: { 'GET /liked': held }, state });
  const load = store.dispatch(fetchLikeSongs({ force: true }));
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  store.dispatch(setTrackLiked({ trackId: 'new', liked: true }));
  store.dispatch(setTrackLiked({ trackId: 'kept', liked: true }));
  store.dispatch(removeSong({ id: 'old' }));
  release();
  await load;
  expect(store.getState().likedSongs).toMatchObject({
    items: [{ id: 'kept', title: 'Kept' }, { id: 'new' }],
    ids: { kept: true, new: true },
    total: 2,
  });
});

it('liking or unliking a track twice counts once', () => {
  const { store } = createTestStore();
  const like = (liked: boolean) => store.dispatch(setTrackLiked({ trackId: 't', liked }));
  like(true);
  like(true);
  store.dispatch(likedSongsActions.addSong({ song: { id: 't', title: 'Full record' } }));
  expect(store.getState().likedSongs).toMatchObject({ items: [{ title: 'Full record' }], total: 1 });
  like(false);
  like(false);
  store.dispatch(removeSong({ id: 't' }));
  expect(store.getState().likedSongs).toMatchObject({ items: [], ids: {}, total: 0 });
});

it('loads the liked tracks once per user, or after the first like', async () => {
  const answers = { 'GET /liked': { songs: [{ id: 't' }] }, 'PUT /liked': { localPermission: false } };
  const { store, sentTo } = createTestStore({ answers, state: { auth: { user: userOf('u') } } });
  expect(await tracksApi.likeTrack('t')).toEqual({ localPermission: false });
  await vi.waitFor(() => expect(store.getState().likedSongs.total).toBe(1));
  await store.dispatch(fetchLikeSongs());
  expect(sentTo('GET /liked')).toHaveLength(1);
  store.dispatch(userRecognized(userOf('next')));
  await store.dispatch(fetchLikeSongs());
  expect(sentTo('GET /liked')).toHaveLength(2);
});

it('the library panel shows the liked tracks from the first like to the last unlike', async () => {
  const zone = { id: 'z', _id: 'z', name: '', active: true, isStreaming: false, authorizedStations: ['s'] };
  const { store } = createTestStore({
    answers: { 'GET /liked': { songs: [{ id: 't' }] }, 'PUT /liked': {}, 'POST /liked/delete': {} },
    state: {
      auth: { user: userOf('u') },
      zones: { currentZone: zone },
      yourLibrary: { myStations: [normalizeStation({ id: 's' })] },
    },
  });
  const shownIds = () => selectLibraryPanelItems(store.getState()).map(({ id }) => id);
  await tracksApi.likeTrack('t');
  expect(shownIds()).toEqual(['liked-tracks', 's']);
  await tracksApi.unlikeTrack('t');
  expect(shownIds()).toEqual(['s']);
});

const items = [
  { id: '1', type: 'STATION', name: 'a', createdBy: 'Zoe' },
  { id: '2', type: 'PLAYLIST', name: 'B', createdBy: 'ada' },
  { id: 'liked-tracks', type: 'PLAYLIST', name: 'c', createdBy: '' },
  { id: '3', type: 'SCHEDULE', name: ' A ', createdBy: 'Bo' },
];
const zones = [
  { name: 'Bar', authorizedStations: ['1'] },
  { name: 'Shop', authorizedStations: ['1'], authorizedPlaylists: ['2'] },
];

it.each([
  { orderBy: 'name' as const, order: ['1', '3', '2', 'liked-tracks'] },
  { orderBy: 'type' as const, order: ['2', 'liked-tracks', '1', '3'] },
  { orderBy: 'createdBy' as const, order: ['liked-tracks', '2', '3', '1'] },
  { orderBy: 'enabledZones' as const, order: ['liked-tracks', '3', '2', '1'] },
  { orderBy: 'id' as const, order: ['1', '2', '3', 'liked-tracks'] },
])('sorts by $orderBy', ({ orderBy, order }) => {
  const sort = (direction: 'asc' | 'desc') =>
    sortLibraryItems([...items, null], orderBy, direction, zones).map(({ id }) => id);
  expect(sort('asc')).toEqual(order);
  expect(sort('desc')).toEqual(order.toReversed());
});

it('lists what the current zone may play, and the liked and banned tracks as playlists', async () => {
  const currentZone = {
    id: 'z',
    _id: 'z',
    name: '',
    active: true,
    isStreaming: false,
    authorizedPlaylists: ['1', '3'],
  };
  const { store } = createTestStore({
    answers: { 'GET /playlists': [{ id: '1' }, { id: '2' }, { id: '3' }] },
    state: {
      auth: { user: { ...userOf('u'), love: ['t'] } },
      zones: { currentZone },
      yourLibrary: { mySharedPlaylists: [] },
    },
  });
  const idsOf = (list: { id: string }[]) => list.map(({ id }) => id);
  expect(idsOf(selectLibraryPanelItems(store.getState()))).toEqual(['liked-tracks']);

  await store.dispatch(fetchMyPlaylists());
  const state = store.getState();
  expect(idsOf(selectMyPlaylists(state))).toEqual(['1', '3']);
  expect(idsOf(selectLibraryPanelItems(state))).toEqual(['1', '3', 'liked-tracks']);
  expect(idsOf(selectLibraryPageItems(state))).toEqual(['1', '3', 'liked-tracks']);

  store.dispatch(setPageFilter({ filter: 'TRACKS' }));
  expect(idsOf(selectLibraryPageItems(store.getState()))).toEqual(['banned-tracks', 'liked-tracks']);
});
