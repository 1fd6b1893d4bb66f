/*
 * Checks the plan of the browse grid for wide and narrow widths, with and without a tile for the
 * remaining items.
 */
import { expect, it } from 'vitest';
import { planBrowseGrid } from './browseGrid';

// In the first case (1000 + 10) / (200 + 10) gives 4 columns, so 2 rows have 8 places. For 12
// items one place goes to the last tile, which leaves 7.
it.each([
  { count: 12, width: 1000, rows: 2, canHaveMoreTile: true, columns: 4, shown: 7, hasMoreTile: true },
  { count: 8, width: 1000, rows: 2, canHaveMoreTile: true, columns: 4, shown: 8, hasMoreTile: false },
  { count: 12, width: 1000, rows: 2, canHaveMoreTile: false, columns: 4, shown: 8, hasMoreTile: false },
  { count: 3, width: 400, rows: 2, canHaveMoreTile: true, columns: 2, shown: 3, hasMoreTile: false },
  { count: 4, width: 400, rows: 1, canHaveMoreTile: true, columns: 2, shown: 4, hasMoreTile: false },
  { count: 5, width: 150, rows: 2, canHaveMoreTile: true, columns: 2, shown: 3, hasMoreTile: true },
])(
  '$count items at $width pixels in $rows rows: $shown tiles in $columns columns',
  ({ columns, shown, hasMoreTile, ...grid }) => {
    const plan = planBrowseGrid({ ...grid, available: grid.width, least: 200 });
    expect(plan).toMatchObject({ columns, shown, hasMoreTile });
  },
);
