/*
 * Checks the width arithmetic for a dragged column edge and for a table that is too narrow, both
 * on one small set of columns. `liked` has no width of its own, which makes a drag skip it, while
 * the collapse check counts it with an assumed width.
 */
import { expect, it } from 'vitest';
import { getCollapsedColumns, resizeColumns } from './columnRules';

const columns = [
  { key: 'title', alwaysVisible: true, resizable: true, defaultWidth: 260, minWidth: 200 },
  { key: 'artists', resizable: true, hideInList: true, defaultWidth: 160, minWidth: 80 },
  { key: 'bpm', resizable: true, defaultWidth: 80, minWidth: 52, collapsePriority: 2 },
  { key: 'liked', alwaysVisible: true },
  { key: 'time', defaultWidth: 100, minWidth: 70, collapsePriority: 1 },
];

// With `artists` out of the `LIST` view, `bpm` can give 80 - 52 = 28 pixels and `time` 100 - 70 =
// 30, so `title` grows by at most 58, to 318.
it.each([
  {
    name: 'grows until the others have their minimum width',
    key: 'title',
    by: 500,
    to: { title: 318, bpm: 52, time: 70 },
  },
  { name: 'takes width from the nearest column first', key: 'title', by: 20, to: { title: 280, bpm: 60 } },
  {
    name: 'shrinks first, then those to its left',
    key: 'bpm',
    by: -60,
    to: { title: 228, bpm: 52, time: 160 },
  },
  { name: 'never gets too narrow', key: 'bpm', by: -500, to: { title: 200, bpm: 52, time: 188 } },
  { name: 'changes nothing while it is hidden', key: 'genres', by: 50, to: {} },
])('a dragged column $name', ({ key, by, to }) => {
  const widths = { title: 260, artists: 160, bpm: 80, time: 100 };
  const result = resizeColumns({ columns, widths, view: 'LIST', key, distance: by });
  expect({ ...widths, ...result }).toEqual({ ...widths, ...to });
});

// Without a view, the columns need 260 + 160 + 80 + 56 + 100 and 64 reserved, 720 in all. Hiding
// `time` leaves 620, hiding `bpm` too leaves 540.
it.each([
  { tableWidth: 720, collapsed: [] },
  { tableWidth: 719, collapsed: ['time'] },
  { tableWidth: 600, collapsed: ['time', 'bpm'] },
  { tableWidth: 100, collapsed: ['time', 'bpm'] },
  { tableWidth: 560, view: 'LIST' as const, collapsed: [] },
])('a table of $tableWidth pixels hides $collapsed', ({ tableWidth, view, collapsed }) => {
  expect(getCollapsedColumns(columns, {}, {}, tableWidth, view)).toEqual(collapsed);
});
