import { endOfDay, formatTime, type TimeRange } from './referenceWeek';

// For businesses that open in the morning, the calendar can show each day from 08:00. The hours from 00:00 to 08:00 of
// the same weekday are then at the bottom of its column. An event at 09:00 is shown where 01:00 is in the normal
// calendar: 01:00 is called its position.

export const FIRST_HOUR = 8;

const moveHours = (date: Date, hours: number) => {
  const moved = new Date(date);
  moved.setHours((date.getHours() + hours + 24) % 24);
  return moved;
};

export const toShiftedDisplay = (time: Date) => moveHours(time, -FIRST_HOUR);
export const fromShiftedDisplay = (position: Date) => moveHours(position, FIRST_HOUR);

/** Returns the real time of a position. The last second of a column is shown as 08:00. */
export function shiftedTimeLabel(position: Date): string {
  const isFoot = position.getTime() >= endOfDay(position).getTime();
  return isFoot ? '08:00' : formatTime(fromShiftedDisplay(position));
}

/** Ends a dragged range at midnight, although the column continues below it in this view. */
export function cutPositionsAtMidnight({ start, end }: TimeRange): TimeRange {
  const last = toShiftedDisplay(endOfDay(start));
  return { start, end: start < last && last < end ? last : end };
}

/** Returns the position of a range. A range that runs over 08:00 has two, because the columns start at that time. */
export function splitForShiftedLayout({ start, end }: TimeRange): TimeRange[] {
  const toPart = (from: Date, to: Date): TimeRange => {
    const position = { start: toShiftedDisplay(from), end: toShiftedDisplay(to) };
    return position.end > position.start ? position : { ...position, end: endOfDay(position.start) };
  };
  const first = new Date(start);
  first.setHours(FIRST_HOUR, 0, 0, 0);
  const isCut = start < first && first < end;
  return isCut ? [toPart(start, first), toPart(first, end)] : [toPart(start, end)];
}
