import type { CalendarEvent } from './calendarEvents';
import { atReference, weekdayIndex } from './referenceWeek';
import { FIRST_HOUR, toShiftedDisplay } from './shiftedLayout';

/**
 * Returns the position of the line for the current time. If the columns start at 08:00, a slot that runs past midnight
 * continues in the column of the day on which it starts, and so does the line while this slot plays.
 */
export function placeNow(events: readonly CalendarEvent[], now: Date, isShifted: boolean): Date {
  if (!isShifted) return now;
  const position = toShiftedDisplay(now);
  if (now.getHours() >= FIRST_HOUR) return position;
  const before = atReference((weekdayIndex(now) + 6) % 7, [position.getHours(), position.getMinutes()]);
  const isAt = (place: Date, isNight: boolean) =>
    events.some(event => event.isNight === isNight && event.start <= place && place < event.end);
  return !isAt(position, false) && isAt(before, true) ? before : position;
}
