// @vitest-environment happy-dom
import { cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { LibraryItem } from '../../core/library/libraryTypes';
import { buildLikedPlaylist } from '../../core/library/libraryRules';
import { pageHistory } from '../../core/pages/pageHistory';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { normalizeSchedule } from '../../core/schedules/scheduleRecords';
import { normalizeStation } from '../../core/stations/stationRecords';
import { startTexts } from '../../texts/language';
import { anna, draw, zone } from '../rows/rowTesting';
import { LibraryTable } from './LibraryTable';
import { fitGenreChips } from './LibraryTableRow';

// The expected cells and button names are displayed words such as 'Station', so the texts must be
// started first.
startTexts();
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * One item of each type and the list of liked tracks. Only the station has a genre and a creator,
 * so the other rows show the dashes for empty cells.
 */
const items: LibraryItem[] = [
  normalizeStation({ id: 's1', name: 'Morning', genres: ['jazz'], createdBy: 'Anna' }),
  normalizePlaylist({ id: 'p1', name: 'Evening', tracks: ['t1'] }),
  normalizeSchedule({ id: 'c1', name: 'Week' }),
  buildLikedPlaylist('Liked Songs', ['t1', 't2']),
];
/**
 * Only the first zone may play s1, hence the 1/2 in its row. No zone lists p1 or c1, which gives
 * 0/2.
 */
const zones = [
  { ...zone, authorizedStations: ['s1'] },
  { ...zone, _id: 'z2', id: 'z2', name: 'Terrace' },
];

/**
 * The table gets no `stickyHeaderTop` here and uses its default. The user's word for a zone is
 * `device`, which is why the sorting test looks for a column called 'Devices'.
 */
function drawTable(shown = items) {
  vi.stubGlobal('innerWidth', 1400);
  return draw(<LibraryTable items={shown} view="LIST" />, {
    auth: { user: { ...anna, labelPreferences: { zone: 'device', location: 'location' } } },
    zones: { zones, currentZone: zones[0] },
  });
}

it('shows type, genres, creator and zones of every item', () => {
  drawTable();
  // A cell's text is joined without spaces, so title and track count appear as 'Evening1 track'.
  const rows = [...document.querySelectorAll('.library-row')].map(row =>
    [...row.querySelectorAll('.library-row-cell')].map(cell => cell.textContent).join(' | '),
  );
  expect(rows).toEqual([
    'Morning | Station | Jazz | Anna | 1/2',
    'Evening1 track | Playlist | — | — | 0/2',
    'Week | Schedule | — | — | 0/2',
    'Liked Songs2 tracks | Playlist | — | — | —',
  ]);
  // The list of liked tracks has no play button.
  expect(screen.getAllByRole('button', { name: 'Play' })).toHaveLength(3);
});

it('hides the columns that the user has switched off, but never the titles', () => {
  const visibility = { title: false, type: false };
  // The key has to match the `storageKey` of the table, and the entry has to exist before the
  // table is drawn.
  localStorage.setItem('orvalia:library-columns', JSON.stringify({ visibility }));
  drawTable();
  // Cleared at once, so that the following tests start with the default columns.
  localStorage.clear();
  const cells = document.querySelector('.library-row')?.querySelectorAll('.library-row-cell') ?? [];
  expect([...cells].map(cell => cell.textContent)).toEqual(['Morning', 'Jazz', 'Anna', '1/2']);
});

it('sorts the page by clicks on column titles', () => {
  const { store } = drawTable();
  // Clicks a column title and returns the resulting order. The calls build on each other: a second
  // click on the same title reverses the direction, and 'Type' starts with `asc` again although
  // 'Devices' ended with `desc`.
  const press = (name: string) => {
    fireEvent.click(screen.getByRole('button', { name }));
    const { pageOrderBy, pageOrderDirection } = store.getState().yourLibrary;
    return `${pageOrderBy} ${pageOrderDirection}`;
  };
  expect(['Title', 'Title', 'Devices', 'Devices', 'Type'].map(press)).toEqual([
    'name asc',
    'name desc',
    'enabledZones asc',
    'enabledZones desc',
    'type asc',
  ]);
  // Genres are no sort order, so their title is not a button.
  expect(screen.queryByRole('button', { name: 'Genres' })).toBeNull();
});

it('a click on a row opens its item, a click on the number of further genres does not', () => {
  const genres = ['jazz', 'blues', 'soul', 'funk', 'latin', 'disco'];
  const address = () => pageHistory.getLocation().pathname;
  drawTable([normalizeStation({ id: 's1', name: 'Morning', genres })]);
  // The chip for the genres without room is named after them. Disco is the last of the six, so the
  // name has to end with it.
  fireEvent.click(screen.getByRole('button', { name: /, Disco$/ }));
  expect(address()).toBe('/');
  // This chip has no handler of its own, so the click rises to the row and opens the station.
  fireEvent.click(screen.getByText('Station'));
  expect(address()).toBe('/station/s1');
});

// 280 and 290 pixels lie on both sides of the width at which the third chip fits. An undefined
// width is a column whose width isn't known, and no labels give 0 chips.
it.each([
  { width: 280, texts: ['Jazz', 'Blues', 'House sunset'], count: 2 },
  { width: 290, texts: ['Jazz', 'Blues', 'House sunset'], count: 3 },
  { width: 60, texts: ['Jazz', 'Blues'], count: 1 },
  { width: undefined, texts: ['Jazz', 'Blues'], count: 2 },
  { width: 280, texts: [], count: 0 },
])('shows $count of $texts in $width pixels', ({ width, texts, count }) => {
  expect(fitGenreChips(width, texts)).toBe(count);
});
