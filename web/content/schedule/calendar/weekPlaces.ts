import { atReference, cutAtMidnight, weekdayIndex, type TimeRange } from './referenceWeek';

/** A point of the week on screen. */
export type Place = {
  /** 0 is Monday. */
  day: number;
  /** From the top of the column. */
  minutes: number;
};

const STEP_MINUTES = 30;
const MINUTE_MS = 60_000;
export const DAY_MINUTES = 24 * 60;

const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max);
const toNearestStep = (minutes: number) => Math.round(minutes / STEP_MINUTES) * STEP_MINUTES;
const toStepBefore = (minutes: number) => Math.floor(minutes / STEP_MINUTES) * STEP_MINUTES;
const toStepAfter = (minutes: number) => Math.ceil(minutes / STEP_MINUTES) * STEP_MINUTES;

/** Returns the weekday of a range, and its start and end in minutes of that day. */
export function toMinutes({ start, end }: TimeRange) {
  const day = weekdayIndex(start);
  const top = atReference(day, [0]).getTime();
  // Rounded, because slots until midnight end at 23:59:59.
  const below = (date: Date) => Math.round((date.getTime() - top) / MINUTE_MS);
  return { day, start: below(start), end: below(end) };
}

const toRange = (day: number, start: number, end: number) =>
  cutAtMidnight({ start: atReference(day, [0, start]), end: atReference(day, [0, end]) });

/** Returns the range of all half hours between two points, on the day of the first one. */
export function selectBetween(from: Place, to: Place): TimeRange {
  const last = DAY_MINUTES - STEP_MINUTES;
  const [start = 0, end = 0] = [from, to]
    .map(({ minutes }) => clamp(toStepBefore(minutes), 0, last))
    .sort((a, b) => a - b);
  return toRange(from.day, start, end + STEP_MINUTES);
}

export function moveRange(range: TimeRange, from: Place, to: Place): TimeRange {
  const { start, end } = toMinutes(range);
  const way = to.minutes - from.minutes;
  // A slot that doesn't start on a half hour keeps its start if it is only moved to another day.
  const moved = Math.abs(way) < STEP_MINUTES / 2 ? start : toNearestStep(start + way);
  const first = clamp(moved, 0, DAY_MINUTES - STEP_MINUTES);
  return toRange(to.day, first, first + end - start);
}

export type Edge = 'start' | 'end';

export function resizeRange(range: TimeRange, edge: Edge, { minutes }: Place): TimeRange {
  const { day, start, end } = toMinutes(range);
  const wanted = clamp(toNearestStep(minutes), 0, DAY_MINUTES);
  return edge === 'start'
    ? toRange(day, Math.min(wanted, toStepAfter(end) - STEP_MINUTES), end)
    : toRange(day, start, Math.max(wanted, toStepBefore(start) + STEP_MINUTES));
}

/** Returns the range of an item that is dragged into the calendar. Its first half hour is under the pointer. */
export const dropRange = (range: TimeRange, to: Place) =>
  moveRange(range, { day: 0, minutes: STEP_MINUTES / 2 }, to);

/** Sorts events by start, and assigns those at the same time to lanes side by side. */
export function arrangeInLanes<Event extends TimeRange>(events: readonly Event[]) {
  /**
   * For each lane, the end of its last event. Overlapping events share this array, because each needs the number of
   * lanes.
   */
  let lanes: Date[] = [];
  return events
    .toSorted((a, b) => a.start.getTime() - b.start.getTime())
    .map(event => {
      const isAlone = lanes.every(end => end <= event.start);
      if (isAlone) lanes = [];
      const free = lanes.findIndex(end => end <= event.start);
      const lane = free < 0 ? lanes.length : free;
      lanes[lane] = event.end;
      return { event, lane, lanes };
    });
}
