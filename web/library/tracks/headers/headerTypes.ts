import type { PointerEvent } from 'react';
import type { OrderDirection } from '../../../core/listTypes';
import type { SortKey } from '../sorting/sortTracks';

export type TableHeaderProps = {
  /** Without it the titles can't be pressed. */
  onSort?: (sortKey: SortKey) => void;
  /** Stores the present order as the list's own; offered beside the sorted title. */
  onSave?: () => void;
  isSaving?: boolean;
  isList?: boolean;
  sortColumn?: SortKey | null;
  sortDirection?: OrderDirection;
  width?: number;
  /** Only of columns that can be resized. */
  columnKey?: string;
  onResizeStart?: (columnKey: string, event: PointerEvent) => void;
};
