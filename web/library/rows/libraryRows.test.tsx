// @vitest-environment happy-dom
import { cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { YourLibraryState } from '../../core/library/libraryTypes';
import { normalizePlaylist, type ServedPlaylist } from '../../core/playlists/playlistRecords';
import { normalizeSchedule } from '../../core/schedules/scheduleRecords';
import { normalizeStation, type ServedStation } from '../../core/stations/stationRecords';
import { refuse } from '../../core/store/testStore';
import { startTexts } from '../../texts/language';
import { anna, draw, readRows, zone } from './rowTesting';
import { SharedPlaylistsRow } from './SharedPlaylistsRow';
import { YourPlaylists } from './YourPlaylists';
import { YourSchedules } from './YourSchedules';
import { YourStations } from './YourStations';

// The tests compare displayed texts, not translation keys. The key "Your stations", for instance,
// reads "Stations created by you".
startTexts();
// `readRows` searches the whole document, so rows left over from one test would show up in the
// next.
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * Name and id are the same, so that lists of ids and expected rows can be read side by side.
 */
const station = (name: string, more: ServedStation = {}) => normalizeStation({ id: name, name, ...more });
const playlist = (name: string, more: ServedPlaylist = {}) => normalizePlaylist({ id: name, name, ...more });
const own = { createdBy: anna.email };

/**
 * Has at least one item for each origin. "Kept" was created by the user but has a pre-made origin,
 * which proves that the origin wins. `satisfies` checks the shape while keeping the lists
 * non-optional for `idsOf`.
 */
const library = {
  myStations: [station('Brand'), station('Own', own), station('Saved', { preMadeOriginId: 'p' })],
  myPlaylists: [
    playlist('First', own),
    playlist('Second', own),
    playlist('Curated', { createdBy: 'Orvalia' }),
    { ...playlist('Kept', own), preMadeOriginId: 'p' },
  ],
  mySharedPlaylists: [playlist('Monday'), playlist('Tuesday')],
  mySchedules: [normalizeSchedule({ id: 'Week', name: 'Week' })],
} satisfies Partial<YourLibraryState>;

const idsOf = (items: { id: string }[]) => items.map(({ id }) => id);
/**
 * The test user is no brand admin and sees only what the current zone authorizes, so the zone has
 * to name these items. The shared playlists aren't named here and are still expected.
 */
const open = {
  ...zone,
  authorizedStations: idsOf(library.myStations),
  authorizedPlaylists: idsOf(library.myPlaylists),
  authorizedSchedules: idsOf(library.mySchedules),
};

const rows = (isLibrary = false) => (
  <>
    <YourStations isLibrary={isLibrary} />
    <YourPlaylists isLibrary={isLibrary} />
    <SharedPlaylistsRow isLibrary={isLibrary} />
    <YourSchedules isLibrary={isLibrary} />
  </>
);

/**
 * A current zone that has finished loading keeps the rows from waiting.
 */
const zones = { zones: [open], currentZone: open, loading: false };

// The user has no brand name here, so "Brand" follows "Own" in one row. Playlists appear in
// reverse order, stations don't.
it('groups the library into rows by origin', () => {
  draw(rows(), { zones, yourLibrary: library });
  expect(readRows()).toEqual([
    'Stations created by you: Own, Brand',
    'Stations saved by you: Saved',
    'Playlists created by you: Second, First',
    'Curated by Orvalia / Latest Ready-Made Playlists: Curated',
    'Playlists saved by you: Kept',
    'by your brand / Shared with you: Tuesday, Monday',
    'Your schedules: Week',
  ]);
});

it('shows rows with the name of the brand', () => {
  // The blanks around the name check that it is trimmed before use.
  const auth = { user: { ...anna, brandName: ' Velmira ' } };
  draw(rows(), { auth, zones, yourLibrary: library });
  expect(readRows()).toContain('Stations by Velmira: Brand');
  expect(readRows()).toContain('Stations created by you: Own');
  expect(readRows()).toContain('Playlists by Velmira: Tuesday, Monday');
});

it('names the brand as origin of playlists by its head office, not the curators', () => {
  // The playlist isn't the user's own, so it belongs to the row of those made for the user. The
  // eyebrow then depends on whether it counts as shared with the user.
  const myPlaylists = [playlist('Regulars', { createdBy: 'Head Office', owner: { _id: 'u2' } })];
  const shop = { ...zone, authorizedPlaylists: ['Regulars'] };
  draw(<YourPlaylists />, { zones: { zones: [shop], currentZone: shop }, yourLibrary: { myPlaylists } });
  expect(readRows()).toEqual(['by your brand / Latest Ready-Made Playlists: Regulars']);
});

it('the search of the library page filters rows only on that page', () => {
  // Upper case checks that the search ignores case. `search` belongs to the panel and must have no
  // effect here. "Kept" disappears although the title of its row contains "saved", as titles
  // aren't searched.
  const searched = { ...library, pageSearch: 'SAV', search: 'nothing' };
  draw(rows(true), { zones, yourLibrary: searched });
  expect(readRows()).toEqual(['Stations saved by you: Saved']);
  // Without this, the second reading would include the rows of the first drawing.
  cleanup();
  draw(rows(), { zones, yourLibrary: searched });
  expect(readRows()).toHaveLength(7);
});

it('shows skeletons while loading, except for the brand row alone', () => {
  // No stations are given and no load has finished, so the status is `waiting`. The brand's row is
  // missing because the user has no brand name.
  draw(<YourStations />);
  expect(readRows()).toEqual(['Stations created by you: …', 'Stations saved by you: …']);
  cleanup();
  // With a brand name the row is wanted, but on its own it leaves the skeleton to the page.
  draw(<YourStations groups={['admin']} />, { auth: { user: { ...anna, brandName: 'Velmira' } } });
  expect(readRows()).toEqual([]);
});

it('shows an error for a row that failed to load, and retries', async () => {
  // Keeps the expected failures out of the test output.
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  // The handler reads this variable at each request, so assigning a new value changes the next
  // answer.
  let answer: unknown = refuse(500);
  const { store } = draw(
    <YourStations />,
    { zones, yourLibrary: { loads: { myStations: { result: 'failed' } } } },
    { 'GET /stations': () => answer },
  );
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  // Checked without waiting: the skeleton has to replace the error as soon as the button is
  // clicked. The refused request then brings the error back.
  expect(readRows()[0]).toContain('…');
  await screen.findByRole('alert');
  // The second retry succeeds, and the answered station is one that the zone authorizes.
  answer = [{ id: 'Own', name: 'Own', ...own }];
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByText('Own');
  expect(store.getState().yourLibrary.loads.myStations?.result).toBe('answered');
  log.mockRestore();
});
