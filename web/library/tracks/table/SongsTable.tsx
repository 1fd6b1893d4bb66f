import { useMemo, useRef, type ReactNode, type RefObject } from 'react';
import type { OrderDirection } from '../../../core/listTypes';
import type { SortKey } from '../sorting/sortTracks';
import { getCollapsedColumns, isColumnShown } from './columnRules';
import { SongsTableContext, type SongsTableContextValue } from './SongsTableContext';
import { SongsTableHeader } from './SongsTableHeader';
import { SongsTableRows, type SongsTableRowsProps } from './SongsTableRows';
import { useSongsTableSettings } from './songsTableSettings';
import type { AnyColumn, ColumnVisibility, TableView } from './songsTableTypes';
import { useColumnResize } from './useColumnResize';
import { useWidth } from './useWidth';
import { useWindowHiddenColumns } from './useWindowHiddenColumns';
import './SongsTable.css';

export type SongsTableProps<T> = Omit<SongsTableRowsProps<T>, 'view'> & {
  columns: readonly AnyColumn[];
  /** The key in `localStorage` for the settings of the columns. */
  storageKey: string;
  view?: TableView;
  sortColumn?: SortKey | null;
  sortDirection?: OrderDirection;
  onSort?: (sortKey: SortKey) => void;
  /** Saves the sorted order as the order of the list. The header of the sorted column gets a button for this. */
  onSave?: () => void;
  isSaving?: boolean;
  showHeader?: boolean;
  /** Rendered instead of the rows. */
  children?: ReactNode;
  /** The distance of the sticky header from the top of the scroll container, in pixels. */
  stickyHeaderTop?: number;
  /** The page's padding that the header covers while it is stuck, in pixels. */
  stickyHeaderInset?: number;
  /** The header only shows while it is stuck. */
  stickyHeaderOnly?: boolean;
  /** The width that a row needs in addition to its columns, in pixels. If there is less, columns are hidden. */
  reservedWidth?: number;
};

/**
 * The table behind every list of tracks.
 *
 * A page passes its columns (`TRACK_COLUMNS` has the usual ones), a key for their settings, its items and a function
 * that renders one row, usually as a component of its own:
 *
 *     <SongsTable
 *       columns={COLUMNS} storageKey="orvalia:…-columns" view="LIST"
 *       items={sortTracks(tracks, sortColumn, sortDirection)}
 *       sortColumn={sortColumn} sortDirection={sortDirection} onSort={handleSort}   // useSortableColumns()
 *       renderItem={(song, index, selection) => <MyRow song={song} index={index} {...selection} />}
 *       virtualized scrollContainer={container} enableMultiSelection
 *     />
 *
 * The row passes its props to `SongView`, with the cells of `useRowCells()` and the `context` that a click plays:
 *
 *     <SongView {...useRowCells()} {...selection} song={song} index={index} view="LIST" context={…} />
 *
 * To be selectable, a row that isn't a `SongView` needs its index in `data-track-row-index`, and has to call
 * `onRowMouseDown`. Rows re-render when `renderItem`, their item or the selection changes, so a page that renders often
 * should wrap `renderItem` in `useCallback`.
 */
export function SongsTable<T>({
  columns,
  storageKey,
  view,
  sortColumn,
  sortDirection,
  onSort,
  onSave,
  isSaving,
  showHeader = true,
  children,
  stickyHeaderTop,
  stickyHeaderInset,
  stickyHeaderOnly,
  reservedWidth,
  ...rows
}: SongsTableProps<T>) {
  const table = useRef<HTMLDivElement>(null);
  const settings = useSongsTableSettings(columns, storageKey);
  const { visibility: columnPreference, widths, toggleColumn, setColumnWidth, setColumnWidths } = settings;
  const columnVisibility = useVisibility({ columns, columnPreference, widths, view, table, reservedWidth });
  const shownColumns = useMemo(
    () => columns.filter(column => isColumnShown(column, columnVisibility)),
    [columns, columnVisibility],
  );
  const { columnWidths, startResize } = useColumnResize({
    columns: shownColumns,
    widths,
    view,
    onResized: setColumnWidths,
  });

  const context = useMemo((): SongsTableContextValue => {
    const cells = shownColumns.flatMap(({ key, cellComponent }) =>
      cellComponent ? [{ key, cellComponent }] : [],
    );
    return {
      columnVisibility,
      columnPreference,
      columnWidths,
      toggleColumn,
      setColumnWidth,
      columns,
      view: view ?? 'COMPACT',
      rowCells: {
        fields: cells.map(({ cellComponent }) => cellComponent),
        fieldWidths: cells.map(({ key }) => columnWidths[key]),
        indexWidth: columnWidths.index,
      },
    };
  }, [
    columnVisibility,
    columnPreference,
    columnWidths,
    toggleColumn,
    setColumnWidth,
    columns,
    view,
    shownColumns,
  ]);

  return (
    <SongsTableContext value={context}>
      <div ref={table} className="songs-table">
        {showHeader && (
          <SongsTableHeader
            columns={shownColumns}
            sort={{ onSort, onSave, isSaving, sortColumn, sortDirection }}
            onResizeStart={startResize}
            stickyTop={stickyHeaderTop}
            stickyInset={stickyHeaderInset}
            isStickyOnly={stickyHeaderOnly}
          />
        )}
        {children ?? <SongsTableRows {...rows} view={view} />}
      </div>
    </SongsTableContext>
  );
}

type VisibilityOptions = {
  columns: readonly AnyColumn[];
  columnPreference: ColumnVisibility;
  widths: Record<string, number>;
  view: TableView | undefined;
  table: RefObject<HTMLElement | null>;
  reservedWidth: number | undefined;
};

/**
 * Returns the columns that the user has selected, except those that have no room. The object only changes when a column
 * appears or disappears.
 */
function useVisibility({
  columns,
  columnPreference,
  widths,
  view,
  table,
  reservedWidth,
}: VisibilityOptions): ColumnVisibility {
  const hiddenByWindow = useWindowHiddenColumns(columns);
  const chosen = useMemo(() => hide(columnPreference, hiddenByWindow), [columnPreference, hiddenByWindow]);
  const canCollapse = columns.some(({ collapsePriority }) => collapsePriority !== undefined);
  const tableWidth = useWidth(table, canCollapse);
  const collapsed =
    tableWidth > 0
      ? getCollapsedColumns(columns, chosen, widths, tableWidth, view, reservedWidth).join()
      : '';
  return useMemo(() => hide(chosen, collapsed), [chosen, collapsed]);
}

/** `keys` is one string, separated by commas, so that hooks notice when it changes. */
const hide = (visibility: ColumnVisibility, keys: string): ColumnVisibility =>
  keys ? { ...visibility, ...Object.fromEntries(keys.split(',').map(key => [key, false])) } : visibility;
