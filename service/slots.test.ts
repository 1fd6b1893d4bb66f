/*
 * Checks that the service and the page agree on which slot of a schedule is current, and that a
 * device follows it. Both tests use the same weekly plan. The first passes it directly to the two
 * lookup functions, and the second copies two of its slots into a running world and moves the
 * clock.
 */
import { expect, it } from 'vitest';
import { findSlotAt } from '../web/core/schedules/slotClock';
import type { TimeSlot as PageSlot } from '../web/core/schedules/scheduleTypes';
import { deviceOf, readDevice } from './devices';
import { startWorld } from './runningWorld';
import { localTime } from './localTime';
import { slotAt } from './music';

const TIMEZONE = 'Europe/Berlin';

const slot = (id: string, days: PageSlot['days'], start: string, end: string) => ({
  _id: id,
  id,
  scheduleId: 'week',
  station: null,
  playlist: id,
  days,
  timeSlot: { timezone: TIMEZONE, start: { hour: start }, end: { hour: end } },
});

/**
 * `night` runs past midnight into Saturday, and `early` lies inside it, so the plan tests both a
 * change of day and an overlap.
 */
const plan = [
  slot('night', ['friday'], '23:00:00', '09:00:00'),
  slot('early', ['saturday'], '06:00:00', '07:30:00'),
  slot('late', ['saturday', 'sunday'], '20:00:00', '23:59:59'),
  slot('midnight', ['monday'], '00:00:00', '02:00:00'),
];

it('service and page find the same slot at every minute of a week in which daylight saving time ends', () => {
  // Midnight in Berlin at the start of Friday, 23 October. The clocks go back on the Sunday of
  // that week.
  const start = Date.parse('2026-10-22T22:00:00Z');
  for (let minute = 0; minute < 7 * 24 * 60; minute += 1) {
    // Half a second before the next minute, so 23:59:59.5 is tested against the slot that ends at
    // 23:59:59.
    const moment = start + minute * 60_000 + 59_500;
    const served = slotAt(plan, localTime(moment, TIMEZONE));
    expect(findSlotAt(plan, new Date(moment), TIMEZONE), new Date(moment).toISOString()).toBe(served);
  }
});

it("a device plays the current slot of its zone's schedule, and nothing between slots", () => {
  const live = startWorld({ now: Date.parse('2026-10-09T20:50:00Z') });
  const { zones, playlists, timeslots } = live.world;
  const zone = [...zones.values()].find(each => deviceOf(live, each)?.reachable);
  const device = zone && deviceOf(live, zone);
  if (!zone || !device) throw new Error('No zone has a device');
  const [night, early] = [...playlists.values()].filter(({ tracks }) => tracks.length > 10);
  if (!night || !early) throw new Error('Two playlists are needed');
  zone.mediaToPlay = { type: 'schedule', id: 'week' };
  timeslots.clear();
  for (const [each, { id }] of [[plan[0], night] as const, [plan[1], early] as const])
    if (each) timeslots.set(each.id, { ...each, playlist: id });

  const listen = (time: string) => {
    live.moveClock(Date.parse(time));
    const { state, playing } = readDevice(live, zone, device);
    // The playlist is recognised by the track that plays. If nothing plays, none is found and the
    // text ends in "undefined".
    const heard = [night, early].find(({ tracks }) => tracks.includes(playing?.track ?? ''));
    return `${state} ${heard?.name}`;
  };
  // Berlin is two hours ahead of these times. At 08:00 on Saturday, `early` has ended and `night`
  // is heard again until 09:00.
  expect(listen('2026-10-09T20:55:00Z')).toBe('stopped undefined');
  expect(listen('2026-10-09T21:00:30Z')).toBe(`playing ${night.name}`);
  expect(listen('2026-10-10T04:30:00Z')).toBe(`playing ${early.name}`);
  expect(listen('2026-10-10T06:00:00Z')).toBe(`playing ${night.name}`);
  expect(listen('2026-10-10T07:10:00Z')).toBe('stopped undefined');
});
