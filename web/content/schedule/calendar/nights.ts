import { WEEKDAYS } from '../../../core/schedules/slotClock';
import { atReference, endOfDay, weekdayIndex, type TimeRange } from './referenceWeek';

type Planned = TimeRange & { isNight?: boolean };

const earlier = (one: Date, other: Date) => (one < other ? one : other);
const later = (one: Date, other: Date) => (one > other ? one : other);

/** Returns the parts of `range` that `taken` doesn't cover. */
const leaveOut = (range: TimeRange, taken: TimeRange): TimeRange[] =>
  [
    { start: range.start, end: earlier(range.end, taken.start) },
    { start: later(range.start, taken.end), end: range.end },
  ].filter(({ start, end }) => start < end);

/**
 * A slot that runs past midnight continues in the column of the next day. Returns the times at which it plays there,
 * from `firstHour` on. There are several if slots of that day interrupt it.
 */
export function findMorning(
  { start: evening, end: morning, isNight }: Planned,
  planned: readonly Planned[],
  firstHour: number,
): TimeRange[] {
  if (!isNight) return [];
  const day = (weekdayIndex(evening) + 1) % WEEKDAYS.length;
  const top = atReference(day, [firstHour]);
  const end = atReference(day, [morning.getHours(), morning.getMinutes(), morning.getSeconds()]);
  return planned
    .filter(({ start }) => weekdayIndex(start) === day)
    .map(own => (own.isNight ? { start: own.start, end: endOfDay(own.start) } : own))
    .reduce(
      (left, own) => left.flatMap(range => leaveOut(range, own)),
      top < end ? [{ start: top, end }] : [],
    );
}
