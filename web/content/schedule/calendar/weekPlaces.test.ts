/*
 * Checks how points in the week become ranges, and how slots at the same time are placed side by
 * side. Points are written in hours, and results are read back as weekday and times, so the table
 * shows the snapping to half hours, the limits of the day and the end at 23:59:59.
 */
import { expect, it } from 'vitest';
import { atReference, formatTimeWithSeconds, weekdayIndex, type TimeRange } from './referenceWeek';
import { arrangeInLanes, dropRange, moveRange, resizeRange, selectBetween } from './weekPlaces';

const TUESDAY = 1;
const SUNDAY = 6;

/**
 * Takes hours as decimals, so 9.25 is 09:15.
 */
const from = (start: number, end: number): TimeRange => ({
  start: atReference(TUESDAY, [0, start * 60]),
  end: atReference(TUESDAY, [0, end * 60]),
});
/**
 * Hours below 0 or above 24 stand for a pointer above or below the column.
 */
const at = (hour: number, day = TUESDAY) => ({ day, minutes: hour * 60 });
const read = ({ start, end }: TimeRange) =>
  `${weekdayIndex(start)}: ${formatTimeWithSeconds(start)}-${formatTimeWithSeconds(end)}`;

const slot = from(9, 11);
/**
 * Off the half hours on purpose. Moved by 60 minutes, 09:15 becomes 10:15 and snaps to 10:30.
 * Moved by 6 minutes, less than half a step, it keeps 09:15.
 */
const oddSlot = from(9.25, 10);

it.each([
  { what: 'a clicked half hour', range: selectBetween(at(9.6), at(9.6)), hours: '1: 09:30:00-10:00:00' },
  {
    what: 'a selection upwards',
    range: selectBetween(at(9.6), at(8.1, SUNDAY)),
    hours: '1: 08:00:00-10:00:00',
  },
  {
    what: 'a selection past the bottom',
    range: selectBetween(at(22.1), at(25)),
    hours: '1: 22:00:00-23:59:59',
  },
  { what: 'a move', range: moveRange(slot, at(10), at(12.3, SUNDAY)), hours: '6: 11:30:00-13:30:00' },
  { what: 'a move over midnight', range: moveRange(slot, at(10), at(24)), hours: '1: 23:00:00-23:59:59' },
  { what: 'a move to the top', range: moveRange(slot, at(10), at(-1)), hours: '1: 00:00:00-02:00:00' },
  { what: 'odd hours, moved', range: moveRange(oddSlot, at(9.5), at(10.5)), hours: '1: 10:30:00-11:15:00' },
  {
    what: 'odd hours on another day',
    range: moveRange(oddSlot, at(9.5), at(9.6, SUNDAY)),
    hours: '6: 09:15:00-10:00:00',
  },
  { what: 'a later start', range: resizeRange(slot, 'start', at(9.8)), hours: '1: 10:00:00-11:00:00' },
  { what: 'a start past the end', range: resizeRange(slot, 'start', at(15)), hours: '1: 10:30:00-11:00:00' },
  { what: 'a start above the top', range: resizeRange(slot, 'start', at(-2)), hours: '1: 00:00:00-11:00:00' },
  { what: 'an end past the start', range: resizeRange(slot, 'end', at(3)), hours: '1: 09:00:00-09:30:00' },
  { what: 'an end at the bottom', range: resizeRange(slot, 'end', at(24)), hours: '1: 09:00:00-23:59:59' },
  { what: 'a drop', range: dropRange(from(0, 2), at(3.9, SUNDAY)), hours: '6: 03:30:00-05:30:00' },
])('$what makes $hours', ({ range, hours }) => {
  expect(read(range)).toBe(hours);
});

it('slots at the same time share the width of the column', () => {
  // The slot at 3 takes the lane of the one that ends at 3. At 4 all earlier slots have ended, so
  // a new group with a single lane begins.
  const lanes = arrangeInLanes([from(4, 5), from(1, 3), from(3, 3.5), from(2, 4)]);
  expect(
    lanes.map(({ event, lane, lanes }) => `${event.start.getHours()}: ${lane + 1} of ${lanes.length}`),
  ).toEqual(['1: 1 of 2', '2: 2 of 2', '3: 1 of 2', '4: 1 of 1']);
});
