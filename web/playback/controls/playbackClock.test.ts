/*
 * Drives the clock with a time source that the tests move by hand. Before each test, a new clock
 * follows a track from 10 s at time 0, and `showAfter` then moves the time, lets the clock catch
 * up and sends the next report. The last test uses the fake timers instead, to count renders.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { createPlaybackClock } from './playbackClock';

let now: number;
let clock: ReturnType<typeof createPlaybackClock>;

const playing = { time: 10, duration: 180, isPlaying: true, trackId: 'a' };

beforeEach(() => {
  vi.useFakeTimers();
  now = 0;
  clock = createPlaybackClock(() => now);
  clock.follow(playing);
});

/** Returns the position that is shown after the player has reported `change`. */
function showAfter(ms: number, change: Partial<typeof playing>) {
  // `subscribe()` moves the clock to the current time.
  now += ms;
  clock.subscribe(() => {});
  clock.follow({ ...playing, ...change });
  return clock.read();
}

// After 800 ms the clock shows 10.8. A report of 10.5 is 0.3 behind, less than the 0.5 limit, so
// 10.8 stays; 2 is 8.8 behind and counts as a seek. With 10.6, only the other `trackId` prevents
// the same hold.
it.each([
  { name: 'continues between two reports', ms: 800, change: {}, shown: 10.8 },
  { name: 'stops when the reports stop', ms: 5_000, change: {}, shown: 11.25 },
  { name: 'stops instead of a small step back', ms: 800, change: { time: 10.5 }, shown: 10.8 },
  { name: 'follows a seek backwards', ms: 800, change: { time: 2 }, shown: 2 },
  { name: 'follows a seek forwards', ms: 800, change: { time: 90 }, shown: 90 },
  { name: 'ends with the track', ms: 800, change: { time: 179.9, duration: 179.5 }, shown: 179.5 },
  { name: 'starts over with another track', ms: 800, change: { time: 10.6, trackId: 'b' }, shown: 10.6 },
  { name: 'stops at a pause', ms: 800, change: { isPlaying: false }, shown: 10.8 },
  {
    name: 'stops at a pause that reports another position',
    ms: 800,
    change: { isPlaying: false, time: 10.7 },
    shown: 10.8,
  },
])('$name', ({ ms, change, shown }) => {
  expect(showAfter(ms, change)).toBeCloseTo(shown);
});

it('continues from where it was paused', () => {
  showAfter(800, { isPlaying: false });
  expect(showAfter(60_000, { isPlaying: false })).toBeCloseTo(10.8);
  // Resuming sets a new anchor at 10.8, so the minute of the pause isn't added.
  expect(showAfter(0, {})).toBeCloseTo(10.8);
  expect(showAfter(500, {})).toBeCloseTo(11.3);
});

it('renders only steps that can be seen, and none while the track is paused', () => {
  // Removes the timer of the clock from `beforeEach`, which the count at the end would include.
  vi.clearAllTimers();
  const draw = vi.fn();
  clock = createPlaybackClock(() => Date.now());
  clock.subscribe(draw);
  clock.follow(playing);
  draw.mockClear();
  vi.advanceTimersByTime(1_000);
  // A thousandth of 180 s is 180 ms, so one second has five steps.
  expect(draw.mock.calls.length).toBeGreaterThan(3);
  expect(draw.mock.calls.length).toBeLessThan(8);
  clock.follow({ ...playing, isPlaying: false });
  expect(vi.getTimerCount()).toBe(0);
});
