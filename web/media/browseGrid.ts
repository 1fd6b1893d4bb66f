type BrowseGrid = {
  count: number;
  /** The grid's own width. */
  width: number;
  /** What it would be without a panel at the right. */
  available: number;
  /** Least width of a column. */
  least: number;
  rows: number;
  /** The last place may stand for all that have none. */
  canHaveMoreTile: boolean;
};

const GAP = 10;
const NARROW = 500;

/** How many tiles a grid of a few rows shows. */
export function planBrowseGrid({ count, width, available, least, rows, canHaveMoreTile }: BrowseGrid) {
  const isNarrow = width <= NARROW;
  const fitting = Math.max(1, Math.floor((available + GAP) / (least + GAP)));
  const columns = isNarrow && count >= 2 ? Math.max(2, fitting) : fitting;
  const usedRows = isNarrow && rows < 2 && count >= 2 * columns ? 2 : rows;
  const places = columns * usedRows;
  const visible = Math.min(count, places);
  const hasMoreTile = canHaveMoreTile && visible < count && visible > 1;
  return { columns, places, shown: hasMoreTile ? visible - 1 : visible, hasMoreTile };
}
