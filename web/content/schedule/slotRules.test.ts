/*
 * Checks when two slots of a week overlap and how typed times are read. The overlap cases each
 * compare one slot with the same small plan; the time cases go straight to `readTime`.
 */
import { expect, it } from 'vitest';
import type { TimeSlot, Weekday } from '../../core/schedules/scheduleTypes';
import { readTime } from './editor/timeValues';
import { findOverlappingSlot } from './slotRules';

/**
 * Takes hours as `start-end`. A text such as `-11:00:00` gives an empty start, which stands for a
 * slot that is not filled in yet.
 */
const slot = (hours: string, days: string[] = ['monday'], id = 'new'): TimeSlot => {
  const [start = '', end = ''] = hours.split('-');
  return {
    id,
    station: 's',
    playlist: null,
    days: days as Weekday[],
    timeSlot: { timezone: 'Europe/Paris', start: { hour: start }, end: { hour: end } },
  };
};

const plan = [
  slot('10:00:00-12:00:59', ['monday', 'wednesday'], 'late morning'),
  slot('22:00:00-02:00:00', ['monday'], 'night'),
];

// The first case compares minutes: 12:00:59 counts as 720, and a start at 720 is not before it.
// Starting at 11:55, or 715, does overlap. Without `days` or `id`, the slot is a new one on
// Monday.
it.each([
  { hours: '12:00:00-13:00:00', overlaps: undefined }, // begins when the other slot ends; seconds don't count
  { hours: '11:55:00-12:30:00', overlaps: 'late morning' },
  { hours: '09:00:00-13:00:00', overlaps: 'late morning' },
  { hours: '10:30:00-11:00:00', days: ['tuesday'], overlaps: undefined },
  { hours: '10:30:00-11:00:00', days: ['tuesday', 'wednesday'], overlaps: 'late morning' },
  { hours: '10:30:00-11:00:00', id: 'late morning', overlaps: undefined }, // a slot doesn't overlap itself
  { hours: '23:00:00-23:30:00', overlaps: undefined }, // slots that run past midnight, such as "night", never overlap
  { hours: '09:00:00-01:00:00', overlaps: undefined },
  { hours: '-11:00:00', overlaps: undefined },
])('$hours on $days overlaps $overlaps', ({ hours, days, id, overlaps }) => {
  expect(findOverlappingSlot(slot(hours, days, id), plan)?.id).toBe(overlaps);
});

// A colon is optional, but two times run together are refused. `24:00` becomes the last minute of
// the day.
it.each([
  ['9', '09:00'],
  ['9:00', '09:00'],
  [' 09.30 ', '09:30'],
  ['0900', '09:00'],
  ['930', '09:30'],
  ['5 pm', '17:00'],
  ['12:15AM', '00:15'],
  ['12 p.m.', '12:00'],
  ['24:00', '23:59'],
  ['24:30', null],
  ['12:60', null],
  ['10:0011:00', null],
  ['', null],
])('"%s" means %s', (text, time) => {
  expect(readTime(text)).toBe(time);
});
