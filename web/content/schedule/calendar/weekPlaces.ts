import { atReference, cutAtMidnight, weekdayIndex, type TimeRange } from './referenceWeek';

/** A point of the week on screen. */
export type Place = {
  /** Counted from Monday. */
  day: number;
  /** Below the top of its column. */
  minutes: number;
};

const STEP = 30;
const MINUTE_MS = 60_000;
export const DAY_MINUTES = 24 * 60;

const keepWithin = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most);
const toNearestStep = (minutes: number) => Math.round(minutes / STEP) * STEP;
const toStepBefore = (minutes: number) => Math.floor(minutes / STEP) * STEP;
const toStepAfter = (minutes: number) => Math.ceil(minutes / STEP) * STEP;

/** Where a range lies in the column of its start. */
export function toMinutes({ start, end }: TimeRange) {
  const day = weekdayIndex(start);
  const top = atReference(day, [0]).getTime();
  // What plays to the end of a day lacks its last second.
  const below = (date: Date) => Math.round((date.getTime() - top) / MINUTE_MS);
  return { day, start: below(start), end: below(end) };
}

const toRange = (day: number, start: number, end: number) =>
  cutAtMidnight({ start: atReference(day, [0, start]), end: atReference(day, [0, end]) });

/** All half hours that a pointer touches on its way, on the day on which it began. */
export function selectBetween(from: Place, to: Place): TimeRange {
  const last = DAY_MINUTES - STEP;
  const [start = 0, end = 0] = [from, to]
    .map(({ minutes }) => keepWithin(toStepBefore(minutes), 0, last))
    .sort((a, b) => a - b);
  return toRange(from.day, start, end + STEP);
}

export function moveRange(range: TimeRange, from: Place, to: Place): TimeRange {
  const { start, end } = toMinutes(range);
  const way = to.minutes - from.minutes;
  // What begins between two half hours may go to another day and still begin then.
  const moved = Math.abs(way) < STEP / 2 ? start : toNearestStep(start + way);
  const first = keepWithin(moved, 0, DAY_MINUTES - STEP);
  return toRange(to.day, first, first + end - start);
}

export type Edge = 'start' | 'end';

export function resizeRange(range: TimeRange, edge: Edge, { minutes }: Place): TimeRange {
  const { day, start, end } = toMinutes(range);
  const wanted = keepWithin(toNearestStep(minutes), 0, DAY_MINUTES);
  return edge === 'start'
    ? toRange(day, Math.min(wanted, toStepAfter(end) - STEP), end)
    : toRange(day, start, Math.max(wanted, toStepBefore(start) + STEP));
}

/** What comes in from outside hangs on the pointer by its first half hour. */
export const dropRange = (range: TimeRange, to: Place) => moveRange(range, { day: 0, minutes: STEP / 2 }, to);

/** In the order of the day; what plays at the same time stands side by side. */
export function arrangeInLanes<Event extends TimeRange>(events: readonly Event[]) {
  /** When each lane is free again. Events that share a width share the list. */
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
