import type { TimeSlot, Weekday } from './scheduleTypes';

/** In the order of the week. */
export const WEEKDAYS = [
  'monday',
  'tuesday',
  'wednesday',
  'thursday',
  'friday',
  'saturday',
  'sunday',
] as const satisfies Weekday[];

/** Weekday and time of day in a time zone: "monday", "09:00:00". */
function readClock(now: Date, timeZone: string) {
  const read = (options: Intl.DateTimeFormatOptions) =>
    new Intl.DateTimeFormat('en-GB', { timeZone, ...options }).format(now);
  return {
    day: read({ weekday: 'long' }).toLowerCase(),
    time: read({ hour: '2-digit', minute: '2-digit', second: '2-digit', hourCycle: 'h23' }),
  };
}

/** The slot that holds now by the clock of a place, whatever time zone it was written in. */
export function findSlotAt(slots: readonly TimeSlot[], now: Date, timezone: string): TimeSlot | undefined {
  const { day, time } = readClock(now, timezone);
  const dayBefore = WEEKDAYS.at(WEEKDAYS.findIndex(name => name === day) - 1);
  return slots.find(({ days, timeSlot }) => {
    // Outside data: a slot may lack its hours.
    if (!days || !timeSlot) return false;
    const isOn = (name: string | undefined) => days.some(each => each.toLowerCase() === name);
    const hasBegun = isOn(day) && time >= timeSlot.start.hour;
    const isOver = time >= timeSlot.end.hour;
    if (timeSlot.end.hour > timeSlot.start.hour) return hasBegun && !isOver;
    // It runs past midnight: its morning belongs to the day before.
    return hasBegun || (isOn(dayBefore) && !isOver);
  });
}
