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
  /** Column settings are stored under it. */
  storageKey: string;
  view?: TableView;
  sortColumn?: SortKey | null;
  sortDirection?: OrderDirection;
  onSort?: (sortKey: SortKey) => void;
  /** Offers to make the sorted order the list's own. */
  onSave?: () => void;
  isSaving?: boolean;
  showHeader?: boolean;
  /** In place of the rows. */
  children?: ReactNode;
  /** The header sticks this far below the top of what scrolls. */
  stickyHeaderTop?: number;
  /** Padding of the page that the stuck header covers. */
  stickyHeaderInset?: number;
  /** The header only shows while it is stuck. */
  stickyHeaderOnly?: boolean;
  /** What a row needs beside its columns, before one of them is dropped. */
  reservedWidth?: number;
};

/**
 * The table behind every list of tracks.
 *
 * A page names its columns (`TRACK_COLUMNS` has the usual ones), a key for their settings, its items and a
 * function that draws one row, best a component of its own:
 *
 *     <SongsTable
 *       columns={COLUMNS} storageKey="orvalia:…-columns" view="LIST"
 *       items={sortTracks(tracks, sortColumn, sortDirection)}
 *       sortColumn={sortColumn} sortDirection={sortDirection} onSort={handleSort}   // useSortableColumns()
 *       renderItem={(song, index, selection) => <MyRow song={song} index={index} {...selection} />}
 *       virtualized scrollContainer={container} enableMultiSelection
 *     />
 *
 * The row hands what it got to `SongView`, with the cells of `useRowCells()` and what a press plays:
 *
 *     <SongView {...useRowCells()} {...selection} song={song} index={index} view="LIST" context={…} />
 *
 * A row that is no `SongView` carries its index in `data-track-row-index` and calls `onRowMouseDown`. Rows are
 * drawn again when `renderItem`, their item or the selection changes, so a page that is drawn often keeps
 * `renderItem` (`useCallback`).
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

/** The user's choice without the columns that have no room. The same map until another column comes or goes. */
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

/** `keys` are joined by commas, so that equal ones are the same to a hook. */
const hide = (visibility: ColumnVisibility, keys: string): ColumnVisibility =>
  keys ? { ...visibility, ...Object.fromEntries(keys.split(',').map(key => [key, false])) } : visibility;
