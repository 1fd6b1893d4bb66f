import type {
  AnyColumn,
  ColumnVisibility,
  ColumnWidths,
  SongsTableSettings,
  TableView,
} from './songsTableTypes';

/** In pixels. Some columns have a larger `minWidth`. */
export const MIN_COLUMN_WIDTH = 50;
/** What row and header need in addition to their columns, in pixels. */
const RESERVED_WIDTH = 64;
const ASSUMED_WIDTH = 56;

const isInView = ({ hideInList }: AnyColumn, view: TableView | undefined) => !(hideInList && view === 'LIST');

export const isColumnShown = ({ alwaysVisible, key }: AnyColumn, visibility: ColumnVisibility) =>
  Boolean(alwaysVisible) || visibility[key] !== false;

/** The columns that the user may show and hide. */
export const getToggleableColumns = (columns: readonly AnyColumn[], view: TableView | undefined) =>
  columns.filter(column => column.toggleable && isInView(column, view));

export const getDefaultSettings = (columns: readonly AnyColumn[]): SongsTableSettings => ({
  visibility: Object.fromEntries(
    columns.filter(({ toggleable }) => toggleable).map(({ key, defaultHidden }) => [key, !defaultHidden]),
  ),
  widths: Object.fromEntries(
    columns.flatMap(({ key, defaultWidth }) => (defaultWidth === undefined ? [] : [[key, defaultWidth]])),
  ),
});

/** Returns the keys of the columns to hide if the table is too narrow for all. */
export function getCollapsedColumns(
  columns: readonly AnyColumn[],
  visibility: ColumnVisibility,
  widths: ColumnWidths,
  tableWidth: number,
  view: TableView | undefined,
  reservedWidth = RESERVED_WIDTH,
): string[] {
  const counted = columns.filter(column => isInView(column, view) && isColumnShown(column, visibility));
  const widthOf = ({ key, defaultWidth }: AnyColumn) => widths[key] ?? defaultWidth ?? ASSUMED_WIDTH;
  const candidates = counted
    .filter(({ collapsePriority }) => collapsePriority !== undefined)
    .sort((a, b) => (a.collapsePriority ?? 0) - (b.collapsePriority ?? 0));
  let total = counted.reduce((sum, column) => sum + widthOf(column), reservedWidth);
  const collapsed: string[] = [];
  for (const column of candidates) {
    if (total <= tableWidth) break;
    total -= widthOf(column);
    collapsed.push(column.key);
  }
  return collapsed;
}

/** Takes up to `wanted` pixels from the columns, starting with the first. Each keeps its minimum width. */
function takeWidth(columns: readonly AnyColumn[], widths: ColumnWidths, wanted: number) {
  const taken: ColumnWidths = {};
  let left = wanted;
  for (const { key, minWidth = MIN_COLUMN_WIDTH } of columns) {
    const width = widths[key] ?? 0;
    const part = Math.min(left, Math.max(0, width - minWidth));
    taken[key] = width - part;
    left -= part;
  }
  return { taken, sum: wanted - left };
}

type ColumnDrag = {
  /** The visible columns, in order. */
  columns: readonly AnyColumn[];
  /** Before the drag. */
  widths: ColumnWidths;
  view: TableView | undefined;
  /** Of the column whose edge is dragged. */
  key: string;
  /** In pixels; negative to the left. */
  distance: number;
};

/** Returns the new widths of all columns that change. Their sum only changes when the last column gets narrower. */
export function resizeColumns({ columns, widths, view, key, distance }: ColumnDrag): ColumnWidths {
  const at = columns.findIndex(column => column.key === key);
  const dragged = columns[at];
  if (!dragged) return {};
  const start: ColumnWidths = { [key]: 100 };
  for (const column of columns) {
    const width = widths[column.key] ?? column.defaultWidth;
    if (width !== undefined) start[column.key] = width;
  }
  const hasWidth = (column: AnyColumn) => start[column.key] !== undefined && isInView(column, view);
  const right = columns.slice(at + 1).filter(hasWidth);
  const left = columns.slice(0, at).filter(column => column.resizable && hasWidth(column));

  const changed: ColumnWidths = {};
  const grow = (grown: string, by: number) => (changed[grown] = (start[grown] ?? 0) + by);
  if (distance >= 0) {
    const { taken, sum } = takeWidth(right, start, distance);
    Object.assign(changed, taken);
    grow(key, sum);
  } else {
    const { taken, sum } = takeWidth([dragged, ...left.reverse()], start, -distance);
    Object.assign(changed, taken);
    if (right[0]) grow(right[0].key, sum);
  }
  return Object.fromEntries(Object.entries(changed).map(([name, width]) => [name, Math.round(width)]));
}
