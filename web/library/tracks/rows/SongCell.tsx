/*
 * Renders one cell of a song row, with the class names and style that `columnBox` gives for its
 * column and width.
 */
import type { ReactNode } from 'react';
import { columnBox, type ColumnBoxName } from '../columnBox';

type SongCellProps = { box: ColumnBoxName; width?: number; className?: string; children?: ReactNode };

export function SongCell({ box, width, className = '', children }: SongCellProps) {
  const column = columnBox(box, width);
  return (
    <div className={`${column.className} ${className}`} style={column.style}>
      {children}
    </div>
  );
}
