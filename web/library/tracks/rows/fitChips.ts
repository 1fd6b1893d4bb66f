const LETTER_WIDTH = 6.5;
const CHIP_PADDING = 24;
const GAP = 4;
/** Inner space of the cell. */
const CELL_PADDING = 32;
/** Of the chip that counts the rest. */
const REST_WIDTH = 40;

/** How many of the labels fit as chips into a cell; `fallback` when the cell has no width. */
export function fitChips(width: number | undefined, labels: readonly string[], fallback: number): number {
  if (width === undefined || labels.length === 0) return fallback;
  const room = Math.max(0, width - CELL_PADDING);
  let used = -GAP;
  const ends = labels.map(label => (used += GAP + label.length * LETTER_WIDTH + CHIP_PADDING));
  if (used <= room) return labels.length;
  return Math.max(1, ends.filter(end => end <= room - REST_WIDTH).length);
}
