/*
 * Checks which number the copy of an item gets, with one table row per case of the name and its
 * neighbours.
 */
import { expect, it } from 'vitest';
import { numberedCopyName } from './numberedCopyName';

// The base has to match exactly, case included, so "morning (7)" doesn't count. A trailing space
// stops "(2)" from being read as a number.
it.each([
  { name: 'Morning', others: [], copy: 'Morning (1)' },
  { name: 'Morning', others: ['Morning', 'Morning (1)', 'Morning (3)', 'morning (7)'], copy: 'Morning (4)' },
  { name: 'Morning (2)', others: ['Morning (3)', 'Good Morning (8)'], copy: 'Morning (4)' },
  { name: 'Mix(2)', others: ['Mix (09)'], copy: 'Mix (10)' },
  { name: 'Mix (2) ', others: ['Mix (5)'], copy: 'Mix (2) (1)' },
  { name: 'Rock (x) (1)', others: [], copy: 'Rock (x) (1)' },
  { name: '(3)', others: [], copy: '(3) (1)' },
])('the copy of "$name" beside $others is called "$copy"', ({ name, others, copy }) => {
  expect(
    numberedCopyName(
      name,
      others.map(other => ({ name: other })),
    ),
  ).toBe(copy);
});
