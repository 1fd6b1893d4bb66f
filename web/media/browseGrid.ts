type BrowseGrid = {
  count: number;
  /** Width of the grid in px. */
  width: number;
  /** Width that the grid would have with a closed right panel and a sidebar of the default width, in px. */
  available: number;
  /** Minimum width of a column. */
  least: number;
  rows: number;
  /** If the items don't fit, the last tile may link to the others. */
  canHaveMoreTile: boolean;
};

const GAP_PX = 10;
const NARROW_PX = 500;

/** Returns how many columns the grid has, and how many tiles fit into it. */
export function planBrowseGrid({ count, width, available, least, rows, canHaveMoreTile }: BrowseGrid) {
  const isNarrow = width <= NARROW_PX;
  const fitting = Math.max(1, Math.floor((available + GAP_PX) / (least + GAP_PX)));
  const columns = isNarrow && count >= 2 ? Math.max(2, fitting) : fitting;
  const usedRows = isNarrow && rows < 2 && count >= 2 * columns ? 2 : rows;
  const places = columns * usedRows;
  const visible = Math.min(count, places);
  const hasMoreTile = canHaveMoreTile && visible < count && visible > 1;
  return { columns, places, shown: hasMoreTile ? visible - 1 : visible, hasMoreTile };
}
