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

const createClock = (timeZone: string) => ({
  day: new Intl.DateTimeFormat('en-GB', { timeZone, weekday: 'long' }),
  time: new Intl.DateTimeFormat('en-GB', {
    timeZone,
    hour: '2-digit',
    minute: '2-digit',
    second: '2-digit',
    hourCycle: 'h23',
  }),
});

/** Cached by time zone: creating these formats is slow, and the player needs them several times a second. */
const clocks = new Map<string, ReturnType<typeof createClock>>();

/** Weekday and time of day in a time zone: "monday", "09:00:00". */
export function readClock(now: Date, timeZone: string) {
  const clock = clocks.get(timeZone) ?? createClock(timeZone);
  clocks.set(timeZone, clock);
  return { day: clock.day.format(now).toLowerCase(), time: clock.time.format(now) };
}

const isOn = ({ days }: TimeSlot, name: string | undefined) => days.some(day => day === name);

/** Slots until midnight end at 23:59, which includes the last minute. */
const endOf = ({ timeSlot: { end } }: TimeSlot) => (end.hour.startsWith('23:59') ? '24:00' : end.hour);

/**
 * Returns the slot that plays at this moment. Its hours count in the zone's time zone, not in the one that the slot
 * names. Today's slots have priority over one that has started yesterday.
 */
export function findSlotAt(slots: readonly TimeSlot[], now: Date, timezone: string): TimeSlot | undefined {
  const { day, time } = readClock(now, timezone);
  const dayBefore = WEEKDAYS.at(WEEKDAYS.findIndex(name => name === day) - 1);
  const hasBegun = ({ timeSlot }: TimeSlot) => time >= timeSlot.start.hour;
  const isOvernight = (slot: TimeSlot) => endOf(slot) <= slot.timeSlot.start.hour;
  return (
    slots.find(slot => isOn(slot, day) && hasBegun(slot) && (isOvernight(slot) || time < endOf(slot))) ??
    slots.find(slot => isOn(slot, dayBefore) && isOvernight(slot) && time < endOf(slot))
  );
}

/** When the next slot starts: `weekday` is 0 for Monday, `hour` is "HH:mm:ss". */
export function findNextStart(slots: readonly TimeSlot[], now: Date, timezone: string) {
  const { day, time } = readClock(now, timezone);
  const today = WEEKDAYS.findIndex(name => name === day);
  const starts = slots.flatMap(slot =>
    WEEKDAYS.flatMap((name, weekday) => {
      const { hour } = slot.timeSlot.start;
      if (!isOn(slot, name)) return [];
      const days = (weekday - today + 7) % 7;
      return { weekday, hour, days: days === 0 && hour <= time ? 7 : days };
    }),
  );
  const next = starts.toSorted((a, b) => a.days - b.days || a.hour.localeCompare(b.hour))[0];
  return next && { ...next, isToday: next.days === 0 };
}
