import type { PendingTimeSlot, SlotHours, TimeSlot, Weekday } from '../../../core/schedules/scheduleTypes';
import { readClock, WEEKDAYS } from '../../../core/schedules/slotClock';
import { splitTime } from '../slotRules';

// Schedules repeat every week, so the calendar always shows the same one: that of Monday, 14 April 2025.

type Time = readonly [hours: number, minutes?: number, seconds?: number];

/** `weekday` counts from Monday, which is 0. */
export const atReference = (weekday: number, [hours, minutes = 0, seconds = 0]: Time) =>
  new Date(2025, 3, 14 + weekday, hours, minutes, seconds);

/** Counted from Monday, which is 0. */
export const weekdayIndex = (date: Date) => (date.getDay() + 6) % 7;

const weekdayOf = (date: Date): Weekday => WEEKDAYS[weekdayIndex(date)] ?? 'monday';

/** Returns the current time in a time zone, as a date in the reference week. */
export function referenceNow(timezone: string) {
  const { day, time } = readClock(new Date(), timezone);
  return atReference(
    WEEKDAYS.findIndex(name => name === day),
    splitTime(time),
  );
}

/** The last second of the same day. */
export const endOfDay = (date: Date) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate(), 23, 59, 59);

const twoDigits = (value: number) => String(value).padStart(2, '0');

export const formatTime = (date: Date) => `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;

export const formatTimeWithSeconds = (date: Date) => `${formatTime(date)}:${twoDigits(date.getSeconds())}`;

export type TimeRange = { start: Date; end: Date };

/** Ends a range at midnight at the latest: new and moved slots must not run past it. */
export const cutAtMidnight = ({ start, end }: TimeRange): TimeRange => {
  const last = endOfDay(start);
  return { start, end: end > start && end < last ? end : last };
};

const toHours = ({ start, end }: TimeRange, timezone: string): SlotHours => ({
  timezone,
  start: { hour: formatTimeWithSeconds(start) },
  end: { hour: formatTimeWithSeconds(end) },
});

export const buildPendingSlot = (range: TimeRange, timezone: string) =>
  ({ days: [weekdayOf(range.start)], timeSlot: toHours(range, timezone) }) satisfies PendingTimeSlot;

/** Returns the slot with the day and hours of `range`. */
export const buildSlotFromRange = (slot: TimeSlot, range: TimeRange, timezone: string): TimeSlot => ({
  ...slot,
  days: [...new Set([weekdayOf(range.start), weekdayOf(range.end)])],
  timeSlot: { ...slot.timeSlot, ...toHours(range, timezone) },
});
