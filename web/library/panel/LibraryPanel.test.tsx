// @vitest-environment happy-dom
import { cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { OfflineEntry, OfflineManifests } from '../../../src/bridgeTypes';
import type { YourLibraryState } from '../../core/library/libraryTypes';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { normalizeStation } from '../../core/stations/stationRecords';
import { startTexts } from '../../texts/language';
import { anna, draw, zone } from '../rows/rowTesting';
import { readDownloadedItems } from '../offline/downloadedItems';
import { LibraryPanel } from './LibraryPanel';

// Runs before any panel is drawn, because the tests look for English words such as "Playlist" and
// "Try again".
startTexts();
// Stubbed globals and spies need separate calls to be undone. Without both, the desktop globals or
// the missing network of one test would carry over to the next.
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const library = {
  myStations: [normalizeStation({ id: 's1', name: 'Morning' })],
  myPlaylists: [normalizePlaylist({ id: 'p1', name: 'Evening', createdBy: 'Anna', tracks: ['t1'] })],
  myStationsLoading: false,
  myPlaylistsLoading: false,
  mySchedulesLoading: false,
} satisfies Partial<YourLibraryState>;
/**
 * One zone that authorizes both items of `library`. It serves as the only zone and as the current
 * one.
 */
const open = { ...zone, authorizedStations: ['s1'], authorizedPlaylists: ['p1'] };
const zones = { zones: [open], currentZone: open, loading: false };

/**
 * The overrides come last, so `{ myStations: [] }` removes the station and keeps the playlist.
 */
const drawPanel = (yourLibrary: Partial<YourLibraryState> = {}) =>
  draw(<LibraryPanel />, {
    ui: { libraryCollapsed: false },
    zones,
    yourLibrary: { ...library, ...yourLibrary },
  });

/**
 * The owner is a default that an entry can replace, as `s2` does. The cast permits metadata with
 * only the fields that a test needs.
 */
const copy = (metadata: OfflineEntry['metadata'], status: OfflineEntry['status'] = 'downloaded') =>
  ({ status, metadata: { _offlineUserId: anna.id, ...metadata } }) as OfflineEntry;

/**
 * Only `s1` and `p2` count as Anna's downloads: `s2` belongs to another user and `s3` isn't
 * finished. `s1` is also in `library`, while `p2` exists only as a copy.
 */
const manifests: OfflineManifests = {
  stations: {
    s1: copy({ id: 's1', name: 'Morning', type: 'PREMADE-STATION' }),
    s2: copy({ name: 'Of Ben', _offlineUserId: 'u2' }),
    s3: copy({ name: 'Half way' }, 'downloading'),
  },
  playlists: { p2: copy({ name: 'Kept', type: 'PREMADE_PLAYLIST', localCoverImage: 'orvalia-offline://1' }) },
};

/**
 * Has to be called before the panel is drawn, so that the first render already finds the desktop
 * globals.
 */
function withCopies() {
  vi.stubGlobal('IN_DESKTOP_ENV', true);
  vi.stubGlobal('offlineManager', { getManifests: () => Promise.resolve(manifests) });
}
const withoutNetwork = () => vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);

/** Names and second lines of the rows. */
const readList = () =>
  screen
    .queryAllByRole('listitem')
    .map(row =>
      [...row.querySelectorAll('.library-item-texts [title]')].map(each => each.textContent).join(', '),
    );
/**
 * The clear button shows just an icon, but its visually hidden text makes it read as "All" here.
 */
const readChips = () =>
  [...document.querySelectorAll('.library-panel-chips .chip')].map(chip => chip.textContent);

it("reads the user's finished downloads, with the type of their section", () => {
  // The metadata of `p2` has no id, so the expected one can only come from its key. The types are
  // the plain ones of the sections, not `PREMADE-STATION` or `PREMADE_PLAYLIST`.
  expect(readDownloadedItems(manifests, anna.id ?? null)).toMatchObject([
    { id: 's1', type: 'STATION' },
    { id: 'p2', type: 'PLAYLIST', coverImage: 'orvalia-offline://1' },
  ]);
  expect(readDownloadedItems(manifests, null)).toEqual([]);
});

it('keeps the search text when the panel is collapsed and expanded', () => {
  drawPanel();
  // Looked up anew on each call, because collapsing removes the field and expanding creates
  // another element.
  const field = () => screen.getByPlaceholderText<HTMLInputElement>('Search in your library');
  fireEvent.change(field(), { target: { value: 'morn' } });
  expect(readList()).toEqual(['Morning, Station']);
  fireEvent.click(screen.getByRole('button', { name: 'Collapse your library' }));
  expect(screen.queryByPlaceholderText('Search in your library')).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'Expand your library' }));
  expect(field().value).toBe('morn');
});

it('scrolls to the top after a search', () => {
  drawPanel();
  const list = document.querySelector('.library-panel-rows') ?? document.body;
  // Starts away from 0, as the last expectation would otherwise pass without any scrolling.
  list.scrollTop = 500;
  fireEvent.change(screen.getByPlaceholderText('Search in your library'), { target: { value: 'morn' } });
  expect(list.scrollTop).toBe(0);
});

it('an active filter can always be cleared', () => {
  // With empty lists and no copies, not even the chip of the active filter is offered, so the
  // clear button is all that remains.
  const { store } = drawPanel({ myStations: [], myPlaylists: [], filter: 'DOWNLOADED' });
  expect(readChips()).toEqual(['All']);
  fireEvent.click(screen.getByRole('button', { name: 'All' }));
  expect(store.getState().yourLibrary.filter).toBe('ALL');
  expect(readChips()).toEqual([]);
});

it('shows the same list in a browser that goes offline', () => {
  // `withCopies` isn't called here: being offline must not empty the list where there are no
  // downloads to show instead.
  withoutNetwork();
  drawPanel();
  expect(readList()).toEqual(['Evening, Playlist • Anna', 'Morning, Station']);
});

it('marks downloaded items, and shows only those while offline', async () => {
  withCopies();
  drawPanel();
  // The manifests arrive asynchronously, so the mark appears after the first render. There is one,
  // because only `s1` is both listed and downloaded.
  await waitFor(() => expect(screen.getAllByRole('img', { name: 'Downloaded' })).toHaveLength(1));
  expect(readList()).toEqual(['Evening, Playlist • Anna', 'Morning, Station']);
  cleanup();

  withoutNetwork();
  drawPanel();
  // Offline, `p1` goes because it has no copy, and `p2` joins from the disk.
  await waitFor(() => expect(readList()).toEqual(['Kept, Playlist', 'Morning, Station']));
  fireEvent.click(screen.getByRole('button', { name: 'Playlists' }));
  expect(readList()).toEqual(['Kept, Playlist']);
});

it('keeps its rows while the downloads are read again, and when that fails', async () => {
  withCopies();
  withoutNetwork();
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  drawPanel();
  await waitFor(() => expect(readList()).toHaveLength(2));
  // Replaced only after the first read has succeeded, so the event below triggers a second read
  // that fails.
  vi.stubGlobal('offlineManager', { getManifests: () => Promise.reject(new Error('No disk')) });
  fireEvent(window, new Event('offline-manifests-changed'));
  // Checked without waiting, while the second read is still pending. The last expectation has to
  // wait for the logged error, or it would run before the failure.
  expect(readList()).toHaveLength(2);
  await waitFor(() =>
    expect(log).toHaveBeenCalledWith('Failed to load offline library content', expect.anything()),
  );
  expect(readList()).toHaveLength(2);
});

it('shows an error for a list that failed to load, and retries', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { sentTo } = drawPanel({ myStations: [], loads: { myStations: { result: 'failed' } } });
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  // The error goes away as soon as the retry starts and returns when the request fails too.
  expect(screen.queryByRole('alert')).toBeNull();
  await screen.findByRole('alert');
  expect(sentTo('GET /stations')).toHaveLength(1);
});

it('asks signed-out users to sign in', () => {
  // The panel is set to collapsed on purpose: the invitation to sign in has to appear even then.
  draw(<LibraryPanel />, { auth: { user: null }, ui: { libraryCollapsed: true } });
  screen.getByText("Let's access your library");
  expect(screen.queryByPlaceholderText('Search in your library')).toBeNull();
});
