import type { ComponentType, MouseEvent } from 'react';
import type { ViewMode } from '../../../core/listTypes';
import type { TableHeaderProps } from '../headers/headerTypes';

/** How a table lays out its rows; pages draw cards for GRID. */
export type TableView = Exclude<ViewMode, 'GRID'>;

/** Its cells get `CellProps` from their row. */
export type SongsTableColumn<CellProps> = {
  /** Visibility and width are stored under it. */
  key: string;
  /** Key of a text, as a rule of "playlist"; for the column menu. */
  label?: string;
  headerComponent?: ComponentType<TableHeaderProps>;
  cellComponent?: ComponentType<CellProps>;
  /** Shown whatever the settings and the room say. */
  alwaysVisible?: boolean;
  /** The user chooses whether it shows. */
  toggleable?: boolean;
  defaultHidden?: boolean;
  /** It draws nothing in the LIST view. */
  hideInList?: boolean;
  /** Narrower windows don't show it. */
  hideBelowWidth?: number;
  defaultWidth?: number;
  minWidth?: number;
  resizable?: boolean;
  /** A table that is too narrow drops such columns, lowest first. */
  collapsePriority?: number;
};

/** Whatever its cells need: for what only looks at keys, flags and widths. */
export type AnyColumn = SongsTableColumn<never>;

/** What rows draw: the cells of the visible columns, in order, each with its width. */
export type RowCells<CellProps> = {
  fields: readonly ComponentType<CellProps>[];
  fieldWidths: readonly (number | undefined)[];
  indexWidth?: number;
};

export type ColumnVisibility = Record<string, boolean>;
export type ColumnWidths = Record<string, number>;

/** What is stored of one table; both maps are complete. */
export type SongsTableSettings = { visibility: ColumnVisibility; widths: ColumnWidths };

/** The table's selection, as a row needs it. */
export type RowSelectionProps = {
  selected: boolean;
  /** The row opens or closes a run of selected rows. */
  isRangeStart: boolean;
  isRangeEnd: boolean;
  onRowMouseDown: (event: MouseEvent, index: number, id: string) => void;
  /** Of all selected rows. */
  selectedTrackIds: readonly string[];
};
