/*
 * Tests the calculated WAV files: their header and length, byte ranges, repeatability and volume.
 * `whole` requests a complete file by asking for its first to last byte, and the other tests
 * measure or compare that result.
 */
import { expect, it } from 'vitest';
import { soundPart, soundSize } from './sound';

const track = { id: '65a0c1d20000000000000001', duration: 9.5, bpm: 118, genres: ['pop'] };
const whole = (changes: Partial<typeof track> = {}) => {
  const changed = { ...track, ...changes };
  return soundPart(changed, 0, soundSize(changed) - 1);
};
const loudest = (file: Buffer) => {
  let top = 0;
  // Starts after the 44 bytes of the header and reads one 16-bit sample every two bytes.
  for (let at = 44; at < file.length; at += 2) top = Math.max(top, Math.abs(file.readInt16LE(at)));
  return top;
};

it('a file has the duration of its track', () => {
  const file = whole();
  expect(file.length).toBe(44 + 9.5 * 22_050 * 2);
  expect(file.toString('latin1', 0, 4)).toBe('RIFF');
  expect(file.readUInt32LE(4)).toBe(file.length - 8);
  expect(file.readUInt32LE(40)).toBe(file.length - 44);
});

// The ranges lie within the header, cross its end or start in the middle of a sample. The last one
// ends at byte 418,993, the final byte of this track's file.
it.each([
  [0, 0],
  [0, 1],
  [10, 43],
  [43, 44],
  [20, 999],
  [45, 45],
  [44, 5_000],
  [123_457, 200_000],
  [300_000, 418_993],
])('returns the same bytes %i to %i as in the whole file', (from, to) => {
  expect(soundPart(track, from, to).equals(whole().subarray(from, to + 1))).toBe(true);
});

it('is the same each time, and different for each track', () => {
  const file = whole();
  // Enough other tracks to remove the first one from the cache.
  for (let n = 0; n < 10; n++) expect(whole({ id: `65a0c1d2000000000000010${n}` }).equals(file)).toBe(false);
  // The first track is no longer cached, so its tune is composed again here.
  expect(whole().equals(file)).toBe(true);
});

it.each([30, 64, 96, 128, 160])('is loud enough, but never clipped, at %i beats per minute', bpm => {
  for (const genre of ['jazz', 'dance', 'reggae', 'rock', 'lounge']) {
    // `soundPart` limits samples to 32,000, so a peak below that shows that the limit was not
    // needed.
    const top = loudest(whole({ bpm, genres: [genre], duration: 40 }));
    expect(top).toBeGreaterThan(6_000);
    expect(top).toBeLessThan(32_000);
  }
});
