// @vitest-environment happy-dom
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { fetchBusinessTypes } from '../../core/enums/enumsOperations';
import type { ZoneEvent } from '../../core/history/historyTypes';
import type { OfflineEntry } from '../../../src/bridgeTypes';
import { fetchRecentlyPlayed } from '../../core/home/homeOperations';
import { normalizePlaylist, normalizePremadePlaylist } from '../../core/playlists/playlistRecords';
import { normalizeSchedule } from '../../core/schedules/scheduleRecords';
import { normalizePremadeStation, normalizeStation } from '../../core/stations/stationRecords';
import { refuse, type Answers } from '../../core/store/testStore';
import { fetchUserZones } from '../../core/zones/zonesOperations';
import { anna, draw, readRows, zone } from '../../library/rows/rowTesting';
import { startTexts } from '../../texts/language';
import { HomePage } from './HomePage';

// The expectations compare translated texts, so these have to be set up before the first test
// draws the page.
startTexts();

beforeEach(() => {
  // Without `IntersectionObserver`, all rows render at once.
  vi.stubGlobal('IntersectionObserver', undefined);
});
afterEach(() => {
  // `screen` searches the whole document, so a page left from the last test would give double
  // matches. It is unmounted while the stubs still apply.
  cleanup();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/**
 * Id and name are the same, so that the expected rows can name the cards by the ids used here. A
 * larger `minutesAgo` means an older event.
 */
const play = (type: string, media: string, minutesAgo: number): ZoneEvent => ({
  _id: media,
  type,
  media,
  name: media,
  coverImage: '',
  date: new Date(Date.now() - minutesAgo * 60_000).toISOString(),
});

const own = { createdBy: anna.email };
/**
 * "Morning" is Anna's own, and "Copy" comes from the pre-made station "pre". The genre of "Copy"
 * is the one that "Alike" shares, which gives "More like" its content. "Elsewhere" is also Anna's,
 * but the zone below doesn't list it.
 */
const stations = [
  normalizeStation({ id: 'Morning', name: 'Morning', ...own }),
  normalizeStation({ id: 'Copy', name: 'Copy', preMadeOriginId: 'pre', genres: ['jazz'] }),
  normalizeStation({ id: 'Elsewhere', name: 'Elsewhere', ...own }),
];
/**
 * The zone authorizes all media of the library except "Elsewhere", which therefore must not turn
 * up in any expected row.
 */
const shop = {
  ...zone,
  authorizedStations: ['Morning', 'Copy'],
  authorizedPlaylists: ['Late'],
  authorizedSchedules: ['Week'],
};
/**
 * Marks the slices that it is spread into as data of Anna, the user who is signed in.
 */
const loaded = { ownerUserId: anna.id };
/**
 * The user's business type is "coffee", the old name of "cafe". The expected heading "Cafe" thus
 * also checks that old names are still found. `satisfies` checks the object but keeps its exact
 * type, from which the tests below build their variants.
 */
const state = {
  zones: { zones: [shop], currentZone: shop, loading: false },
  enums: { businessTypes: [{ name: 'cafe', oldName: 'coffee', image: '' }] },
  auth: { user: { ...anna, business_type: 'coffee' } },
  yourLibrary: {
    ...loaded,
    myStations: stations,
    myPlaylists: [normalizePlaylist({ id: 'Late', name: 'Late', ...own })],
    mySchedules: [normalizeSchedule({ id: 'Week', name: 'Week' })],
    loads: { mySharedPlaylists: { result: 'answered' } },
  },
  home: {
    ...loaded,
    stationsForYou: [normalizePremadeStation({ id: 'pre', name: 'For cafés' })],
    recentlyPlayed: [
      play('station', 'Elsewhere', 1),
      play('station', 'pre', 2),
      play('station', 'Copy', 3),
      play('playlist', 'Late', 4),
      play('station', 'Morning', 5),
    ],
    dismissedRecentlyPlayed: ['playlist:Late'],
  },
  browse: {
    ...loaded,
    curatedStations: [normalizePremadeStation({ id: 'Alike', name: 'Alike', genres: ['jazz'] })],
    curatedPlaylists: [normalizePremadePlaylist({ id: 'New', name: 'New' })],
  },
  seasons: { ...loaded, loaded: true },
} satisfies Parameters<typeof draw>[1];

/** Requests that stay pending: the page only shows what is in the store. */
const waiting: Answers = {
  'GET /pre-mades/stations': () => new Promise(() => {}),
  'GET /pre-mades/playlists': () => new Promise(() => {}),
  'GET /zone-events': () => new Promise(() => {}),
  'GET /enums/seasons/current': () => new Promise(() => {}),
  'GET /enums/mood': [],
};

/**
 * Two of five events remain. "Elsewhere" isn't authorized in the zone, "Late" has been dismissed,
 * and "pre" gets no card of its own beside its copy.
 */
const recent = 'Recently played: Copy, Morning';
const mine = ['Stations created by you: Morning', 'Stations saved by you: Copy'];
const made = 'Stations made for / Cafe: For cafés';
const latest = 'Curated by Orvalia / Latest playlists: New';
const playlists = 'Playlists created by you: Late';
const alike = 'More like / Copy: Alike';
const schedules = 'Your schedules: Week';

/** Leaves out the cards of "More like", which are in a section without a title. */
const readNamedRows = () => readRows().filter(row => !row.startsWith(': '));

// The order within `rows` counts, since the whole list is compared. "Playlists" expects no "More
// like", although that section belongs to the chip too: the only item with a matching genre is a
// station.
it.each([
  { chip: 'All', rows: [recent, ...mine, made, latest, playlists, alike, schedules] },
  { chip: 'Stations', rows: [...mine, made, alike] },
  { chip: 'Playlists', rows: [latest, playlists] },
  { chip: 'Schedules', rows: [schedules] },
])('shows the rows of the chip "$chip"', async ({ chip, rows }) => {
  draw(<HomePage />, state, waiting);
  fireEvent.click(screen.getByRole('button', { name: chip }));
  expect(screen.getByRole('button', { name: chip, pressed: true })).toBeTruthy();
  // The rows render one after the other, each after a timer, so the full list is only there after
  // a while.
  await vi.waitFor(() => expect(readNamedRows()).toEqual(rows));
});

it('keeps the order of "Recently played" while the pointer is over it', async () => {
  // The store starts with "Copy" before "Morning". The answer has "Morning" played just now, which
  // turns the order round.
  const { store } = draw(<HomePage />, state, {
    ...waiting,
    'GET /zone-events': [play('station', 'Morning', 0), play('station', 'Copy', 3)],
  });
  await vi.waitFor(() => expect(readRows()[0]).toBe(recent));
  const card = screen.getAllByText('Morning')[0];
  if (!card) throw new Error('No card');
  // The event bubbles, so firing it on a card also reaches the row around it.
  fireEvent.mouseOver(card);
  // Waits until the answer is in the store. Otherwise the next expectation would pass simply
  // because nothing has changed yet.
  await act(async () => void (await store.dispatch(fetchRecentlyPlayed({ force: true }))));
  expect(readRows()[0]).toBe(recent);
  fireEvent.mouseOut(card);
  // The new order needs no further request: it was held back only while the pointer was there.
  expect(readRows()[0]).toBe('Recently played: Morning, Copy');
});

it('shows all rows if the selected chip has become empty', async () => {
  // An empty list alone could also be one that hasn't loaded yet. The recorded answer makes it
  // really empty.
  const loads = { ...state.yourLibrary.loads, mySchedules: { result: 'answered' } } as const;
  const yourLibrary = { ...state.yourLibrary, mySchedules: [], loads };
  // The store still names the schedules as the selected section, so the page itself has to fall
  // back to "All".
  const home = { ...state.home, section: 'SCHEDULES' } as const;
  draw(<HomePage />, { ...state, yourLibrary, home }, waiting);
  expect(screen.getByRole('button', { name: 'All', pressed: true })).toBeTruthy();
  await vi.waitFor(() => expect(readNamedRows()).toContain(playlists));
});

it('leaves out pre-made music for users who may not open it', async () => {
  // Only "Copy" stays in the library. It comes from a pre-made station but belongs to the user, so
  // it must remain visible without the rights to pre-made music.
  const copies = stations.slice(1, 2).map(copy => ({ ...copy, businessType: 'cafe' }));
  const auth = { ...state.auth, canHandlePreMadeStations: false, canHandlePreMadePlaylists: false };
  const yourLibrary = { ...state.yourLibrary, myStations: copies };
  const { sentTo } = draw(<HomePage />, { ...state, auth, yourLibrary }, waiting);
  await vi.waitFor(() =>
    expect(readNamedRows()).toEqual(['Recently played: Copy', mine[1], playlists, schedules]),
  );
  // `:kind` stands for stations and playlists alike. Hiding the rows isn't enough: the requests
  // must not be sent either.
  expect(sentTo('GET /pre-mades/:kind')).toEqual([]);
});

// Both paths show the same component, which takes its title from the location.
it.each([
  { path: '/', title: 'Home' },
  { path: '/brand-library', title: 'My Music library' },
])('has the title "$title" at $path', ({ path, title }) => {
  draw(<HomePage />, state, waiting, path);
  expect(screen.getByRole('heading', { level: 1 }).textContent).toBe(title);
});

it('shows nothing to signed-out users and sends no requests', () => {
  // The lists in the store are still filled, so the empty page results from the missing user and
  // not from missing data.
  const { requests, container } = draw(<HomePage />, { ...state, auth: { user: null } });
  expect(container.innerHTML).toBe('');
  expect(requests).toEqual([]);
});

it('waits for the first row before it shows others, but at most one second', async () => {
  // Has to come before the page is drawn, so that the timers of the page are fake ones too.
  vi.useFakeTimers();
  // With no stored events and a request that stays pending, the first row is waiting. As it is the
  // topmost, it holds back all the others, even those that are already loaded.
  const held = { ...state, home: { ...state.home, recentlyPlayed: [] } };
  draw(<HomePage />, held, waiting);
  expect(readNamedRows()).toEqual([]);
  await act(() => vi.advanceTimersByTimeAsync(1000));
  // The second row renders after a timer of its own.
  await act(() => vi.advanceTimersByTimeAsync(0));
  // The first row is still loading, which shows as "…", but it no longer holds back the second.
  expect(readRows().slice(0, 2)).toEqual(['Recently played: …', mine[0]]);
  vi.useRealTimers();
});

it('offers a retry in place of a row that failed', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // The handler below reads this variable at each request, so a new value changes what the retry
  // gets.
  let answer: unknown = refuse(500);
  const home = { ...state.home, recentlyPlayed: [] };
  draw(<HomePage />, { ...state, home }, { ...waiting, 'GET /zone-events': () => answer });
  await screen.findByRole('alert');
  // Only the start of the first row is compared, because its content is an error message here. The
  // second row must be there too: a failed row doesn't hold back those below it.
  const both = [expect.stringMatching('^Recently played'), mine[0]];
  await vi.waitFor(() => expect(readRows().slice(0, 2)).toEqual(both));
  answer = [play('station', 'Morning', 1)];
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  await vi.waitFor(() => expect(readRows()[0]).toBe('Recently played: Morning'));
});

it('offers a retry if the business types, which a row needs, fail to load', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  let answer: unknown = refuse(500);
  const enums = { businessTypes: [] };
  const answers = { ...waiting, 'GET /enums/businessTypesv2': () => answer };
  const { store } = draw(<HomePage />, { ...state, enums }, answers);
  // Sends the failing request from the test and waits for it, so that the error is in the store
  // before the page is searched for the alert.
  await act(async () => void (await store.dispatch(fetchBusinessTypes())));
  await screen.findByRole('alert');
  // The station for the row is in the store, yet the row can't be completed without the business
  // types: its title says "you" instead of "Cafe".
  expect(readRows()).toContain('Stations made for / you: …');
  answer = state.enums.businessTypes;
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  await vi.waitFor(() => expect(readRows()).toContain(made));
});

it('retries the zones, and then shows the rows that need them', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  let answer: unknown = refuse(500);
  // Without a zone, nothing tells which media are authorized, so the library and the events in the
  // store aren't enough for the rows.
  const zones = { zones: [], currentZone: null };
  const answers = { ...waiting, 'GET /zones': () => answer };
  const { store } = draw(<HomePage />, { ...state, zones }, answers);
  await act(async () => void (await store.dispatch(fetchUserZones())));
  await screen.findByRole('alert');
  // The row keeps its place at the top while the zones are missing; only its beginning is
  // compared.
  expect(readRows()[0]).toMatch('Recently played');
  answer = [shop];
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  // One click loads the zones, and the rows then appear from data that was in the store all along.
  await vi.waitFor(() => expect(readRows().slice(0, 2)).toEqual([recent, mine[0]]));
});

it('keeps its rows when a browser goes offline', async () => {
  draw(<HomePage />, state, waiting);
  await vi.waitFor(() => expect(readRows().slice(0, 2)).toEqual([recent, mine[0]]));
  // The getter has to change before the event is sent, because listeners may read it as soon as
  // they are called.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  act(() => void dispatchEvent(new Event('offline')));
  // Without `IN_DESKTOP_ENV` there are no downloads to switch to, so the rows must stay.
  expect(readRows().slice(0, 2)).toEqual([recent, mine[0]]);
});

/**
 * The owner is Anna unless a test names another user. The creator is an email address, so that a
 * test can check that it doesn't get onto the page.
 */
const copy = (name: string, status: OfflineEntry['status'], owner = anna.id): OfflineEntry => ({
  status,
  metadata: { name, createdBy: 'anna@bar.test', _offlineUserId: owner },
  tracks: [],
  failedTracks: [],
  totalTracks: 0,
  downloadedTracksCount: 0,
  downloadProgress: 0,
});

it('shows the downloads when the desktop application is offline, or that there are none', async () => {
  // Each list has one entry to show and one to leave out: "Of others" belongs to another user, and
  // "Broken" has failed.
  let manifests: object = {
    stations: { s1: copy('Morning', 'downloaded'), s2: copy('Of others', 'downloaded', 'u2') },
    playlists: { p1: copy('Late', 'downloaded'), p2: copy('Broken', 'error') },
  };
  vi.stubGlobal('IN_DESKTOP_ENV', true);
  // Returns the variable and not a fixed object, so that assigning new manifests below changes the
  // next answer.
  const offlineManager = { getManifests: async () => manifests };
  vi.stubGlobal('offlineManager', offlineManager);
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const { requests } = draw(<HomePage />, state);
  await screen.findByRole('button', { name: 'Downloaded' });
  expect(readRows()).toEqual(['Downloaded Stations: Morning', 'Downloaded Playlists: Late']);
  expect(screen.queryByText(/anna@/)).toBe(null);

  // If the downloads can't be read again, the old ones stay on the page.
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { getManifests } = offlineManager;
  offlineManager.getManifests = () => Promise.reject(new Error('busy'));
  dispatchEvent(new Event('offline-manifests-changed'));
  // The missing chip shows that the failed attempt has been processed. Only then does it mean
  // something that both rows are still there.
  await vi.waitFor(() => expect(screen.queryByRole('button', { name: 'Downloaded' })).toBe(null));
  expect(log).toHaveBeenCalledWith('Failed to load offline content', expect.anything());
  expect(readRows()).toHaveLength(2);
  offlineManager.getManifests = getManifests;

  // A single failed download is left, so the page has nothing to show but can still count the
  // failure.
  manifests = { stations: {}, playlists: { p2: copy('Broken', 'error') } };
  dispatchEvent(new Event('offline-manifests-changed'));
  await screen.findByRole('heading', { name: 'No content downloaded' });
  expect(screen.getByText(/^Found 1 failed/)).toBeTruthy();
  // Neither the first drawing nor the later changes may send a request while offline.
  expect(requests).toEqual([]);
});
