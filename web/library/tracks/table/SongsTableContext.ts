import { createContext, useContext } from 'react';
import type { SongViewCellProps } from '../rows/songViewTypes';
import type { AnyColumn, ColumnVisibility, ColumnWidths, RowCells, TableView } from './songsTableTypes';

export type SongsTableContextValue = {
  /** What is visible now: the user's choice, except for columns without room. */
  columnVisibility: ColumnVisibility;
  /** The user's choice alone. */
  columnPreference: ColumnVisibility;
  /** The widths follow the pointer while a column is being resized. */
  columnWidths: ColumnWidths;
  toggleColumn: (key: string) => void;
  setColumnWidth: (key: string, pixels: number) => void;
  columns: readonly AnyColumn[];
  view: TableView;
  rowCells: RowCells<never>;
};

export const SongsTableContext = createContext<SongsTableContextValue>({
  columnVisibility: {},
  columnPreference: {},
  columnWidths: {},
  toggleColumn: () => {},
  setColumnWidth: () => {},
  columns: [],
  view: 'COMPACT',
  rowCells: { fields: [], fieldWidths: [] },
});

export const useSongsTableContext = () => useContext(SongsTableContext);

/**
 * The cells of a table's rows, which pass them to `SongView`. Tables without tracks set `CellProps` to the props of
 * their own cells.
 */
export const useRowCells = <CellProps = SongViewCellProps>() =>
  // Safe: the page that renders the rows has also set the columns.
  useSongsTableContext().rowCells as RowCells<CellProps>;
