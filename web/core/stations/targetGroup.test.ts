import { expect, it } from 'vitest';
import { formatAgeGroups, targetAgeGroups } from './targetGroup';

it.each([
  { start: 25, end: 40, bands: ['25-34', '35-49'] },
  { start: 25, end: 55, bands: ['25-34', '35-49', '50-64', '65-80'] },
  { start: 0, end: 24, bands: ['18-24'] },
])('reads $bands from $start to $end years', ({ start, end, bands }) => {
  expect(targetAgeGroups({ ageRange: { start, end } })).toEqual(bands);
});

it.each([
  { bands: ['18-24', '25-34'], text: '18–34' },
  { bands: ['25-34', '50-64'], text: '25–34, 50–64' },
  { bands: ['65-80', '18-24', '50-64', 'any'], text: '18–24, 50+' },
  { bands: ['65-80'], text: '65+' },
  { bands: [], text: '' },
])('writes $bands as "$text"', ({ bands, text }) => {
  expect(formatAgeGroups(bands)).toBe(text);
});
