import type { ReactNode } from 'react';
import { columnBox, type ColumnBoxName } from '../columnBox';
import type { SortKey } from '../sorting/sortTracks';
import type { TableHeaderProps } from './headerTypes';
import { SaveSortButton } from './SaveSortButton';
import { SortIcon } from './SortIcon';
import './HeaderCell.css';

type HeaderCellProps<Key> = Omit<TableHeaderProps, 'onSort' | 'sortColumn'> & {
  onSort?: (sortKey: Key) => void;
  sortColumn?: Key | null;
  box: ColumnBoxName;
  title: ReactNode;
  /** Announced by screen readers if the title is an icon. */
  label?: string;
  sortKey?: Key;
  /** The table is sorted by another key with the same meaning, such as "name" instead of "title". */
  isSortedToo?: boolean;
};

/** The title of a column. A click sorts the table; dragging the right edge resizes the column. */
export function HeaderCell<Key extends string = SortKey>({
  box,
  title,
  label,
  sortKey,
  isSortedToo = false,
  onSort,
  onSave,
  isSaving = false,
  sortColumn,
  sortDirection,
  width,
  columnKey,
  onResizeStart,
}: HeaderCellProps<Key>) {
  const { className, style } = columnBox(box, width);
  const isSorted = sortKey !== undefined && (sortColumn === sortKey || isSortedToo);
  const order = isSorted ? sortDirection : undefined;
  const text = <span className="column-title-text">{title}</span>;
  return (
    <div
      role="columnheader"
      aria-sort={order && (order === 'asc' ? 'ascending' : 'descending')}
      className={`column-title ${className} ${isSorted ? 'is-sorted' : ''}`}
      style={style}
    >
      {onSort && sortKey ? (
        <button type="button" className="column-sort" aria-label={label} onClick={() => onSort(sortKey)}>
          {text}
          {order && <SortIcon direction={order} />}
        </button>
      ) : (
        <span className="column-sort" role={label && 'img'} aria-label={label}>
          {text}
          {order && <SortIcon direction={order} />}
        </span>
      )}
      {order && onSave && <SaveSortButton onSave={onSave} isSaving={isSaving} />}
      {columnKey && onResizeStart && (
        <span className="column-edge" aria-hidden onPointerDown={event => onResizeStart(columnKey, event)} />
      )}
    </div>
  );
}
