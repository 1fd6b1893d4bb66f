/*
 * Tests how clicks change the selected moods, and how moods and BPM ranges convert into each
 * other.
 */
import { expect, it } from 'vitest';
import { bpmRangeFromMoods, moodsForBpmRange, moodsFromStationRange, toggleMood } from './moodRules';

/**
 * One-letter names let the tables write a selection as a string: "CD" means C and D.
 */
const MOODS = [
  { name: 'A', bpmRange: [0, 45] },
  { name: 'B', bpmRange: [45, 65] },
  { name: 'C', bpmRange: [65, 85] },
  { name: 'D', bpmRange: [85, 105] },
  { name: 'E', bpmRange: [105, 125] },
  { name: 'F', bpmRange: [125, 160] },
];

// A click extends or reduces a selection only next to a selected mood and below three; otherwise
// it leaves just the clicked mood.
it.each([
  { chosen: '', press: 'C', left: 'C' },
  { chosen: 'C', press: 'C', left: 'C' },
  { chosen: 'C', press: 'D', left: 'CD' },
  { chosen: 'CD', press: 'B', left: 'BCD' },
  { chosen: 'CD', press: 'C', left: 'D' },
  { chosen: 'C', press: 'E', left: 'E' },
  { chosen: 'BCD', press: 'C', left: 'C' },
  { chosen: 'BCD', press: 'E', left: 'E' },
])('a click on $press changes the selection "$chosen" to "$left"', ({ chosen, press, left }) => {
  const at = MOODS.findIndex(({ name }) => name === press);
  expect(toggleMood(MOODS, [...chosen], at).join('')).toBe(left);
});

// Four moods are possible here, as the limit of three doesn't apply to stored ranges.
it.each([
  { range: [65, 105], moods: 'CD' },
  { range: [45, 105], moods: 'BCD' },
  { range: [45, 125], moods: 'BCDE' },
] as const)('$range is shown as $moods and saved unchanged', ({ range, moods }) => {
  const names = moodsFromStationRange(MOODS, range);
  expect(names.join('')).toBe(moods);
  expect(bpmRangeFromMoods(MOODS, names)).toEqual(range);
});

// Touching ends count as overlap: 85 to 125 matches C to F, cut to the first three.
it.each([
  { range: [85, 125], moods: 'CDE' },
  { range: [60, 200], moods: 'BCD' },
  { range: [200, 300], moods: '' },
  { range: [90], moods: '' },
  { range: undefined, moods: '' },
])('a suggested range of $range selects "$moods"', ({ range, moods }) => {
  expect(moodsForBpmRange(MOODS, range).join('')).toBe(moods);
});
