import type { ComponentType, MouseEvent } from 'react';
import type { ViewMode } from '../../../core/listTypes';
import type { TableHeaderProps } from '../headers/headerTypes';

/** The views of a table. For `GRID`, pages render cards instead. */
export type TableView = Exclude<ViewMode, 'GRID'>;

/** `CellProps` are the props that its cells get from their row. */
export type SongsTableColumn<CellProps> = {
  /** Identifies the column, also in the stored settings for its visibility and width. */
  key: string;
  /** The key of its text in the column menu, usually in the `playlist` namespace. */
  label?: string;
  headerComponent?: ComponentType<TableHeaderProps>;
  cellComponent?: ComponentType<CellProps>;
  /** Never hidden, neither by the user nor for lack of room. */
  alwaysVisible?: boolean;
  /** The user can show and hide it. */
  toggleable?: boolean;
  defaultHidden?: boolean;
  /** Not shown in the `LIST` view. */
  hideInList?: boolean;
  /** Hidden in windows that are narrower than this, in pixels. */
  hideBelowWidth?: number;
  defaultWidth?: number;
  minWidth?: number;
  resizable?: boolean;
  /** A table that is too narrow hides columns with this number, lowest first. */
  collapsePriority?: number;
};

/** A column with any kind of cells, for code that only needs keys, flags and widths. */
export type AnyColumn = SongsTableColumn<never>;

/** The cells of the visible columns, in order, with their widths. */
export type RowCells<CellProps> = {
  fields: readonly ComponentType<CellProps>[];
  fieldWidths: readonly (number | undefined)[];
  indexWidth?: number;
};

export type ColumnVisibility = Record<string, boolean>;
export type ColumnWidths = Record<string, number>;

/** The stored settings of a table, including all defaults. */
export type SongsTableSettings = { visibility: ColumnVisibility; widths: ColumnWidths };

/** The table's selection, as a row needs it. */
export type RowSelectionProps = {
  selected: boolean;
  /** The row is the first or last one of several adjacent selected rows. */
  isRangeStart: boolean;
  isRangeEnd: boolean;
  onRowMouseDown: (event: MouseEvent, index: number, id: string) => void;
  /** Of all selected rows. */
  selectedTrackIds: readonly string[];
};
