/*
 * Runs the sound engine on fake audio elements and a fake clock, and checks which files are
 * audible, how loud they are and what the engine reports. `createSound` builds the engine and
 * records its callbacks in order. A test describes its files, moves time on with `sound.pass` in
 * seconds, and then compares `heard`, `reports` or `times`. Positions are kept apart in `times`,
 * so that `reports` can be compared exactly. A file without a `duration` lasts 200 seconds.
 */
import { expect, it } from 'vitest';
import { FakeSound } from './fakeAudio';
import { createSoundEngine } from './soundEngine';

function createSound({ hasNext = true, isPhone = false, isUnlocked = true } = {}) {
  const sound = new FakeSound();
  // Must be set before the engine is created, because the engine tests only then whether the
  // volume can be changed.
  sound.isPhone = isPhone;
  const reports: string[] = [];
  const times: number[] = [];
  // An object, so that a test can change the URL later: `upcoming` reads it at each call.
  const next: { url?: string } = {};
  const engine = createSoundEngine(sound.elements, sound.clock, {
    time: seconds => times.push(Math.round(seconds * 10) / 10),
    duration: seconds => reports.push(`lasts ${seconds}`),
    upcoming: () => next.url,
    // `push` returns the new length, so this is true after recording. With `hasNext` false nothing
    // is recorded, and the engine asks again at later positions.
    crossfadePoint: () => hasNext && reports.push(`next at ${Math.round(sound.now / 100) / 10}`) > 0,
    ended: () => reports.push('ended'),
    blocked: () => reports.push('blocked'),
    released: () => reports.push('released'),
    failed: isDead => reports.push(isDead ? 'dead' : 'failed'),
  });
  if (isUnlocked) engine.unlock();
  return { sound, engine, reports, times, next };
}

const fade = { crossfadeEnabled: true, crossfadeDuration: 6 };

it('fades evenly from one track to the next and then pauses the old one', async () => {
  const { sound, engine, reports } = createSound();
  sound.files = { a: { duration: 40 }, b: {} };
  engine.play('a', 0.8, fade);
  await sound.pass(34.1);
  expect(reports).toEqual(['lasts 40', 'next at 34.1']);
  engine.play('b', 0.8, fade);
  await sound.pass(3);
  // Three of about six seconds have passed, so progress is near 0.5 and both tracks play at 0.8 ×
  // 0.5 = 0.4.
  expect(sound.heard).toEqual({ a: expect.closeTo(0.4, 1), b: expect.closeTo(0.4, 1) });
  await sound.pass(3.1);
  expect(sound.heard).toEqual({ b: 0.8 });
  expect(reports).toEqual(['lasts 40', 'next at 34.1', 'lasts 200']);
});

it.each([
  {
    what: 'without a next track the current one plays to its end',
    hasNext: false,
    duration: 40,
    told: ['ended'],
  },
  {
    what: 'a short track plays half before it fades, and its end is reported if no other one has started',
    hasNext: true,
    duration: 8,
    told: ['next at 4.1', 'ended'],
  },
])('$what', async ({ hasNext, duration, told }) => {
  const { sound, engine, reports } = createSound({ hasNext });
  sound.files = { a: { duration } };
  engine.play('a', 1, fade);
  await sound.pass(duration + 1);
  // The crossfade takes at most half the track: with 8 seconds, min(6, 4) = 4, so the next track
  // is asked for at about 4 seconds. No test code answers with `play`, so the track runs on to its
  // end.
  expect(reports).toEqual([`lasts ${duration}`, ...told]);
});

it.each([
  { when: 'while the next track is starting', delayMs: 2_000, after: 1 },
  { when: 'during a crossfade', delayMs: 0, after: 3 },
])('after a pause $when only the next track plays, at full volume', async ({ delayMs, after }) => {
  const { sound, engine } = createSound();
  sound.files = { b: { delayMs } };
  engine.play('a', 0.6, fade);
  await sound.pass(10);
  engine.play('b', 0.6, fade);
  await sound.pass(after);
  engine.pauseAudio();
  await sound.pass(1);
  // Pausing also ends the crossfade and drops the old track, so only the new one can resume.
  expect(sound.heard).toEqual({});
  engine.startAudio();
  await sound.pass(3);
  expect(sound.heard).toEqual({ b: 0.6 });
});

it('reports nothing more of the old track once the next one was requested', async () => {
  const { sound, engine, reports, times } = createSound();
  sound.files = { a: { duration: 20 }, b: { delayMs: 3_000 } };
  engine.play('a', 1, fade);
  await sound.pass(13);
  engine.prepareForTrackChange();
  engine.play('b', 1, fade);
  // Empties the array in place, because the engine's callback holds the same one.
  times.length = 0;
  await sound.pass(8);
  // The old track was already at 13 seconds, while the new one starts 3 seconds late and reaches
  // about 5.
  expect(times.every(seconds => seconds < 6)).toBe(true);
  expect(reports).toEqual(['lasts 20', 'lasts 200']);
});

it('if another track starts during a crossfade, the louder one plays on until then', async () => {
  const { sound, engine } = createSound();
  sound.files = { c: { delayMs: 500 } };
  engine.play('a', 1, fade);
  await sound.pass(10);
  engine.play('b', 1, fade);
  await sound.pass(5);
  engine.play('c', 1, fade);
  await sound.pass(0.3);
  // After 5 of 6 seconds `b` is at about 0.83 and `a` at 0.17, so `c` takes over the element of
  // `a`.
  expect(sound.heard).toEqual({ b: expect.closeTo(0.8, 1) });
  await sound.pass(7);
  expect(sound.heard).toEqual({ c: 1 });
});

it('the next track is preloaded after the current one has loaded, and then starts at once', async () => {
  const { sound, engine, reports, next } = createSound();
  sound.files = { a: { delayMs: 2_000 }, b: { delayMs: 2_000, duration: 50 }, c: { delayMs: 2_000 } };
  engine.play('a', 0.6);
  next.url = 'c';
  await sound.pass(4);
  next.url = 'b'; // the queue has changed
  await sound.pass(3);
  engine.play('b', 0.6);
  await sound.pass(0.1);
  // Without the preloaded element, `b` would stay silent for its 2 seconds of delay.
  expect(sound.heard).toEqual({ b: 0.6 });
  expect(reports).toEqual(['lasts 200', 'lasts 50']);
});

it('volume and mute change both tracks of a crossfade', async () => {
  const { sound, engine } = createSound();
  engine.play('a', 1, fade);
  await sound.pass(10);
  engine.play('b', 1, fade);
  await sound.pass(3);
  engine.setPlayerVolume(0.5);
  expect(Object.values(sound.heard).reduce((sum, level) => sum + level)).toBeCloseTo(0.5, 1);
  engine.mute();
  expect(sound.heard).toEqual({});
});

it('fades a preview out before its end and goes back to its start', async () => {
  const { sound, engine, reports } = createSound();
  engine.play('a', 1, { ...fade, crossfadeEnabled: false, previewDuration: 30 });
  await sound.pass(26.5);
  expect(sound.heard).toEqual({ a: 1 });
  await sound.pass(1.5);
  // The fade runs from 26.5 to 29.5 seconds and is cubic: at 28 the level is (1.5 / 3)³ = 0.125.
  expect(sound.heard.a).toBeCloseTo(0.14, 1);
  await sound.pass(3);
  expect(sound.heard).toEqual({});
  expect(reports).toEqual(['lasts 200', 'ended']);
  expect(sound.elements.map(({ currentTime }) => currentTime)).toEqual([0, 0]);
});

it('continues without a crossfade if the browser allows only one element to play', async () => {
  const { sound, engine, reports } = createSound({ isUnlocked: false });
  engine.play('a', 1, fade);
  await sound.pass(20);
  engine.play('b', 1, fade);
  await sound.pass(1);
  expect(sound.heard).toEqual({ b: 1 });
  expect(reports).toEqual(['lasts 200', 'lasts 200']);
});

it('tracks play without a crossfade if the volume can not be set, as on iOS', async () => {
  const { sound, engine, reports } = createSound({ isPhone: true });
  sound.files = { a: { duration: 20 } };
  engine.play('a', 1, fade);
  await sound.pass(19);
  // With a crossfade, the next track would have been asked for at 14 seconds.
  expect(reports).toEqual(['lasts 20']);
  engine.play('b', 1, fade);
  await sound.pass(1);
  expect(sound.heard).toEqual({ b: 1 });
});

it.each([
  { file: { isBroken: true }, told: ['failed'] },
  { file: { delayMs: 1e9 }, told: ['dead'] },
])('reports once how a file failed: $told', async ({ file, told }) => {
  const { sound, engine, reports } = createSound();
  sound.files = { a: file };
  engine.play('a');
  await sound.pass(60);
  // A file that sends no data counts as dead after 20 checks, one a second. The checks then stop,
  // so the rest of the minute adds no second report.
  expect(reports).toEqual(told);
});

it('reports the position once a second, but not while paused', async () => {
  const { sound, engine, times } = createSound();
  engine.play('a', 1, fade);
  await sound.pass(5.5);
  engine.pauseAudio();
  await sound.pass(5);
  // Five reports come from the clock, and the sixth from `pauseAudio`.
  expect(times).toHaveLength(6);
  expect(times.at(-1)).toBeCloseTo(5.4, 0);
});
