import { useState } from 'react';
import type { OrderDirection } from '../../../core/listTypes';
import type { SortKey } from './sortTracks';

type SortableColumnsOptions = {
  /** Called when sorting begins, but not when the user switches to another column. */
  onStartSort?: (sortKey: SortKey) => void;
  onResetSort?: () => void;
  initialDirection?: OrderDirection;
};

/** The sort order of a table. Clicks on a title sort ascending, then descending, then in the list's own order. */
export function useSortableColumns({
  onStartSort,
  onResetSort,
  initialDirection = 'asc',
}: SortableColumnsOptions = {}) {
  const [sortColumn, setSortColumn] = useState<SortKey | null>(null);
  const [sortDirection, setSortDirection] = useState(initialDirection);

  const handleSort = (sortKey: SortKey) => {
    if (sortKey !== sortColumn) {
      if (!sortColumn) onStartSort?.(sortKey);
      setSortColumn(sortKey);
      setSortDirection('asc');
    } else if (sortDirection === 'asc') {
      setSortDirection('desc');
    } else {
      setSortColumn(null);
      setSortDirection(initialDirection);
      onResetSort?.();
    }
  };

  return { sortColumn, sortDirection, setSortColumn, setSortDirection, handleSort };
}
