import type { PointerEvent } from 'react';
import type { OrderDirection } from '../../../core/listTypes';
import type { SortKey } from '../sorting/sortTracks';

export type TableHeaderProps = {
  /** Without this function, the column headers can't be clicked. */
  onSort?: (sortKey: SortKey) => void;
  /** Saves the order on screen as the order of the list. The header of the sorted column gets a button for it. */
  onSave?: () => void;
  isSaving?: boolean;
  isList?: boolean;
  sortColumn?: SortKey | null;
  sortDirection?: OrderDirection;
  width?: number;
  /** Only set for columns that can be resized. */
  columnKey?: string;
  onResizeStart?: (columnKey: string, event: PointerEvent) => void;
};
