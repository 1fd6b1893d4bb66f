import type { WindowWidth } from '../../kit/base/screen/windowWidth';
import './columnBox.css';

type ColumnBox = {
  /** Of the free room, as long as the column has no width. */
  share?: number;
  /** The column is exactly as wide as it says, or this many pixels. */
  fixed?: number;
  /** Whatever width the column has. */
  keepsShare?: boolean;
  align?: 'middle' | 'end';
  /** The widest windows that don't show it. */
  hiddenUpTo?: WindowWidth;
};

/** The room of a column, the same for its title and its cells, so that they stand in line. */
const COLUMN_BOXES = {
  index: { fixed: 48, align: 'middle', hiddenUpTo: 'phone' },
  title: { share: 8 },
  artists: { share: 5, hiddenUpTo: 'drawers' },
  licensing: { share: 6, keepsShare: true, hiddenUpTo: 'drawers' },
  added: { share: 3, keepsShare: true, hiddenUpTo: 'drawers' },
  genres: { share: 3, hiddenUpTo: 'drawers' },
  playedAt: { share: 2, fixed: 0, align: 'end', hiddenUpTo: 'drawers' },
  releaseYear: { share: 3, align: 'middle', hiddenUpTo: 'shortRows' },
  bpm: { share: 2, align: 'middle', hiddenUpTo: 'drawers' },
  tags: { share: 2, hiddenUpTo: 'drawers' },
  type: { share: 2, hiddenUpTo: 'drawers' },
  marks: { fixed: 56, align: 'end', hiddenUpTo: 'drawers' },
  actions: { fixed: 48, align: 'middle' },
  time: { fixed: 60, align: 'end', hiddenUpTo: 'phone' },
  space: { share: 1, hiddenUpTo: 'drawers' },
  /** Of a table whose columns are hidden by its own list of them. */
  plain: { share: 1 },
} satisfies Record<string, ColumnBox>;

export type ColumnBoxName = keyof typeof COLUMN_BOXES;

function readFlex({ share, fixed, keepsShare }: ColumnBox, width: number | undefined): string {
  if (width === undefined || keepsShare) return share === undefined ? `0 0 ${fixed}px` : `${share} 1 0`;
  return fixed === undefined ? `${width} 1 ${width}px` : `0 0 ${width}px`;
}

const readClasses = (name: string, { align, hiddenUpTo }: ColumnBox) =>
  ['track-column', name, align, hiddenUpTo && `not-up-to-${hiddenUpTo}`].filter(Boolean).join(' ');

const CLASS_NAMES = new Map(
  Object.entries(COLUMN_BOXES).map(([name, box]) => [name, readClasses(name, box)]),
);

export const columnBox = (name: ColumnBoxName, width?: number) => ({
  className: CLASS_NAMES.get(name) ?? '',
  style: { flex: readFlex(COLUMN_BOXES[name], width) },
});
