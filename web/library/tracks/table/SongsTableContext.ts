import { createContext, useContext } from 'react';
import type { SongViewCellProps } from '../rows/songViewTypes';
import type { AnyColumn, ColumnVisibility, ColumnWidths, RowCells, TableView } from './songsTableTypes';

export type SongsTableContextValue = {
  /** As it is now: the user's choice, as far as there is room. */
  columnVisibility: ColumnVisibility;
  /** The user's choice alone. */
  columnPreference: ColumnVisibility;
  /** Follow the pointer while a column is resized. */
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
 * For the rows of a table, which hand it on to `SongView`. A table whose rows are no tracks names the
 * properties of its own cells.
 */
export const useRowCells = <CellProps = SongViewCellProps>() =>
  // The table is drawn with the columns of the same page.
  useSongsTableContext().rowCells as RowCells<CellProps>;
