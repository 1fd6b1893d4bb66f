/** Estimated sizes of small chips, in pixels. `letter` is the average width of a letter. */
const CHIP_MEASURES = { letter: 6.5, padding: 24, gap: 4 };
/** The cell's padding on both sides, in pixels. */
const CELL_PADDING = 32;
/** The width of the chip "+3", in pixels. */
const REST_WIDTH = 40;

/** How many of the labels fit as chips into a cell; `fallback` when the cell has no width. */
export function fitChips(
  width: number | undefined,
  labels: readonly string[],
  fallback: number,
  { letter, padding, gap } = CHIP_MEASURES,
): number {
  if (width === undefined || labels.length === 0) return fallback;
  const room = Math.max(0, width - CELL_PADDING);
  let used = -gap;
  const ends = labels.map(label => (used += gap + label.length * letter + padding));
  if (used <= room) return labels.length;
  return Math.max(1, ends.filter(end => end <= room - REST_WIDTH).length);
}
