import { endOfDay, formatTime, type TimeRange } from './referenceWeek';

// For businesses that open in the morning: a column begins at 08:00, and the night of the same weekday lies at its
// foot. The calendar then draws each event at another time than it plays, here called its position.

export const FIRST_HOUR = 8;

const moveHours = (date: Date, hours: number) => {
  const moved = new Date(date);
  moved.setHours((date.getHours() + hours + 24) % 24);
  return moved;
};

export const toShiftedDisplay = (time: Date) => moveHours(time, -FIRST_HOUR);
export const fromShiftedDisplay = (position: Date) => moveHours(position, FIRST_HOUR);

/** The foot of a column reads as the hour that it ends with. */
export function shiftedTimeLabel(position: Date): string {
  const isFoot = position.getTime() >= endOfDay(position).getTime();
  return isFoot ? '08:00' : formatTime(fromShiftedDisplay(position));
}

/** Midnight lies inside a column here, and no range that is dragged runs over it. */
export function cutPositionsAtMidnight({ start, end }: TimeRange): TimeRange {
  const last = toShiftedDisplay(endOfDay(start));
  return { start, end: start < last && last < end ? last : end };
}

/** The positions of what plays at `range`; two where it runs over the beginning of the column. */
export function splitForShiftedLayout({ start, end }: TimeRange): TimeRange[] {
  const toPiece = (from: Date, to: Date): TimeRange => {
    const position = { start: toShiftedDisplay(from), end: toShiftedDisplay(to) };
    return position.end > position.start ? position : { ...position, end: endOfDay(position.start) };
  };
  const first = new Date(start);
  first.setHours(FIRST_HOUR, 0, 0, 0);
  const isCut = start < first && first < end;
  return isCut ? [toPiece(start, first), toPiece(first, end)] : [toPiece(start, end)];
}
