/*
 * Checks how slots become calendar events in both layouts, and how dragged ranges become slots
 * again. Most expectations are short texts or days of the month in the reference week, where 14 is
 * Monday and 20 is Sunday. Media lookups return undefined throughout, so titles, covers and
 * colours play no part in the events.
 */
import { describe, expect, it } from 'vitest';
import type { TimeSlot, Weekday } from '../../../core/schedules/scheduleTypes';
import { buildCalendarEvents, eventHours, eventSlotId } from './calendarEvents';
import { toTileColor } from './coverColors';
import { atReference, buildSlotFromRange, formatTimeWithSeconds, formatTime } from './referenceWeek';
import { placeNow } from './placeNow';
import { toRealRange } from './slotChanges';

/**
 * Each slot gets the id `a`, even when a test uses two of them.
 */
const slot = (start: string, end: string, days: string[] = ['monday']): TimeSlot => ({
  id: 'a',
  station: null,
  playlist: 'p',
  days: days as Weekday[],
  timeSlot: { timezone: 'Europe/Paris', start: { hour: start }, end: { hour: end } },
});

/**
 * Writes an event as its day, its position in the column, the hours on its tile in quotes, and
 * whether it can be dragged. In the shifted layout position and hours differ: 09:00 is placed at
 * 01:00.
 */
const show = (slots: TimeSlot[], isShifted = false) =>
  buildCalendarEvents(slots, () => undefined, isShifted).map(
    event =>
      `${event.start.getDate()}: ${formatTime(event.start)}-${formatTime(event.end)} "${eventHours(event, isShifted)}"${event.draggable ? ' can move' : ''}`,
  );

describe('a slot in the calendar', () => {
  // An event ends at 23:59:59 at the latest, printed as 23:59, while its text keeps the slot's
  // full hours. Slots with several days or a night can't move.
  it.each([
    { hours: ['09:00:00', '11:00:00'], events: ['14: 09:00-11:00 "09:00 - 11:00" can move'] },
    {
      hours: ['22:00:00', '01:00:00'],
      events: ['14: 22:00-23:59 "22:00 - 01:00"', '15: 00:00-01:00 "22:00 - 01:00"'],
    },
    {
      hours: ['09:00', '11:00'],
      days: ['monday', 'thursday'],
      events: ['14: 09:00-11:00 "09:00 - 11:00"', '17: 09:00-11:00 "09:00 - 11:00"'],
    },
  ])('$hours on $days', ({ hours: [start = '', end = ''], days, events }) => {
    expect(show([slot(start, end, days)])).toEqual(events);
  });

  // Columns break at 08:00 here, not at midnight. So 22:00 to 01:00 stays whole at 14:00-17:00,
  // whereas 06:00 to 10:00 is cut into 22:00-23:59 and 00:00-02:00 of the same column.
  it.each([
    { hours: ['09:00:00', '11:00:00'], events: ['14: 01:00-03:00 "09:00 - 11:00" can move'] },
    {
      hours: ['06:00:00', '10:00:00'],
      events: ['14: 22:00-23:59 "06:00 - 08:00"', '14: 00:00-02:00 "08:00 - 10:00"'],
    },
    { hours: ['02:00:00', '08:00:00'], events: ['14: 18:00-23:59 "02:00 - 08:00" can move'] },
    { hours: ['22:00:00', '01:00:00'], events: ['14: 14:00-17:00 "22:00 - 01:00"'] },
    {
      hours: ['22:00:00', '09:00:00'],
      events: ['14: 14:00-23:59 "22:00 - 08:00"', '15: 00:00-01:00 "08:00 - 09:00"'],
    },
  ])('$hours if days start at 08:00', ({ hours: [start = '', end = ''], events }) => {
    expect(show([slot(start, end)], true)).toEqual(events);
  });

  it('keeps its id in each of its parts', () => {
    const pieces = buildCalendarEvents([slot('06:00:00', '10:00:00')], () => undefined, true);
    // The parts are called `a__bh0` and `a__bh1`; `eventSlotId` leads both back to `a`.
    expect(new Set(pieces.map(({ id }) => id)).size).toBe(2);
    expect(pieces.map(eventSlotId)).toEqual(['a', 'a']);
  });
});

describe('a slot that runs past midnight', () => {
  // Sunday's slot reaches into Monday, so its rest wraps from column 20 to column 14.
  const plan = [slot('23:00', '09:00', ['sunday']), slot('06:00', '07:00')];

  // The rest, 00:00-09:00, loses 06:00-07:00 to Monday's own slot and falls into two parts. Rests
  // come after all planned events, hence the order.
  it('is interrupted by the slots of the next day', () => {
    expect(show(plan)).toEqual([
      '20: 23:00-23:59 "23:00 - 09:00"',
      '14: 06:00-07:00 "06:00 - 07:00" can move',
      '14: 00:00-06:00 "23:00 - 09:00"',
      '14: 07:00-09:00 "23:00 - 09:00"',
    ]);
  });

  // The line of the current time is in the column of the slot that plays.
  it.each([
    { now: [2], column: 14, shifted: 20 },
    { now: [6, 30], column: 14, shifted: 14 },
    { now: [8, 30], column: 14, shifted: 14 },
  ] as const)(
    'the line for Monday at $now is on day $column, or on day $shifted if days start at 08:00',
    ({ now, ...days }) => {
      // With shifted columns, Monday 02:00 is at 18:00, where Monday has no event but Sunday's
      // night slot does, so the line goes to 20. At 06:30 Monday's own slot wins. From 08:00 on,
      // the line keeps its own day.
      const moment = atReference(0, now);
      expect(
        placeNow(
          buildCalendarEvents(plan, () => undefined, false),
          moment,
          false,
        ).getDate(),
      ).toBe(days.column);
      expect(
        placeNow(
          buildCalendarEvents(plan, () => undefined, true),
          moment,
          true,
        ).getDate(),
      ).toBe(days.shifted);
    },
  );
});

// Ranges are positions in a column, so with `isShifted` 14:00 means 22:00. A range that would pass
// midnight is cut at 23:59:59.
it.each([
  { from: [22], to: [23, 59, 59], real: '22:00:00-23:59:59' },
  { from: [20], to: [21, 59, 59], real: '20:00:00-22:00:00' },
  { from: [23, 30], to: [25, 30], real: '23:30:00-23:59:59' },
  { from: [20], to: [24], isShifted: true, real: '04:00:00-07:59:59' },
  { from: [14], to: [16], isShifted: true, real: '22:00:00-23:59:59' },
  { from: [15], to: [17], isShifted: true, real: '23:00:00-23:59:59' },
  { from: [1], to: [3], isShifted: true, real: '09:00:00-11:00:00' },
])('a range from $from to $to plays at $real', ({ from, to, isShifted = false, real }) => {
  // Hours of 24 or more roll over into Wednesday, as when a drag ends below the column.
  const at = ([hours = 0, minutes, seconds]: number[]) => atReference(1, [hours, minutes, seconds]);
  const range = toRealRange({ start: at(from), end: at(to) }, isShifted);
  expect(`${formatTimeWithSeconds(range.start)}-${formatTimeWithSeconds(range.end)}`).toBe(real);
  // `days` must hold Tuesday alone, which fails if the end of the range is left on Wednesday.
  expect(buildSlotFromRange(slot('', ''), range, 'Europe/Rome')).toMatchObject({
    days: ['tuesday'],
    timeSlot: { timezone: 'Europe/Rome' },
  });
});

it('darkens the colour of a white cover for white text', () => {
  // Each channel's first hex digit must be 7 or less. Mixing in 36% black only brings white to
  // about `a3`, so `darkenForWhiteText` has to do the rest.
  expect(toTileColor('#ffffff')).toMatch(/^#([0-7].){3}$/);
});
