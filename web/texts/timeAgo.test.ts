import { expect, it } from 'vitest';
import { timeAgo } from './timeAgo';

const now = Date.parse('2026-03-31T12:00:00Z');

it.each([
  ['2026-03-31T11:59:10Z', 'en', 'now'],
  ['2026-03-31T12:00:05Z', 'en', 'now'],
  ['2026-03-31T11:01:00Z', 'en', '59 minutes ago'],
  ['2026-03-28T12:00:00Z', 'en', '3 days ago'],
  ['2026-03-28T12:00:00Z', 'sv', 'för 3 dagar sedan'],
  ['2025-03-31T12:00:00Z', 'en', '1 year ago'],
  ['never', 'en', ''],
])('%s in "%s": %s', (date, language, text) => {
  expect(timeAgo(date, language, now)).toBe(text);
});
