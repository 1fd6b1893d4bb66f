import './columnBox.css';

type ColumnBox = {
  /** The share of the free space, while the column has no width of its own. */
  share?: number;
  /** If set, the column keeps its own width exactly. Without one it has its `share`, or else this width in pixels. */
  fixed?: number;
  /** Uses `share` even if the column has a width. */
  keepsShare?: boolean;
  align?: 'middle' | 'end';
};

/** The layout of each column. Its title and its cells share it, so that they are aligned. */
const COLUMN_BOXES = {
  index: { fixed: 48, align: 'middle' },
  title: { share: 8 },
  artists: { share: 5 },
  licensing: { share: 6, keepsShare: true },
  added: { share: 3, keepsShare: true },
  genres: { share: 3 },
  playedAt: { share: 2, fixed: 0, align: 'end' },
  releaseYear: { share: 3, align: 'middle' },
  bpm: { share: 2, align: 'middle' },
  tags: { share: 2 },
  type: { share: 2 },
  marks: { fixed: 56, align: 'end' },
  actions: { fixed: 48, align: 'middle' },
  time: { fixed: 60, align: 'end' },
  space: { share: 1 },
  plain: { share: 1 },
} satisfies Record<string, ColumnBox>;

export type ColumnBoxName = keyof typeof COLUMN_BOXES;

function readFlex({ share, fixed, keepsShare }: ColumnBox, width: number | undefined): string {
  if (width === undefined || keepsShare) return share === undefined ? `0 0 ${fixed}px` : `${share} 1 0`;
  return fixed === undefined ? `${width} 1 ${width}px` : `0 0 ${width}px`;
}

const readClasses = (name: string, { align }: ColumnBox) =>
  ['track-column', name, align].filter(Boolean).join(' ');

const CLASS_NAMES = new Map(
  Object.entries(COLUMN_BOXES).map(([name, box]) => [name, readClasses(name, box)]),
);

export const columnBox = (name: ColumnBoxName, width?: number) => ({
  className: CLASS_NAMES.get(name) ?? '',
  style: { flex: readFlex(COLUMN_BOXES[name], width) },
});
