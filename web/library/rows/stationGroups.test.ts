/*
 * Checks how a creator text is matched to a user, how numbered copies are ordered and how a whole
 * library is split into groups. The same user serves the first test and the grouping test, whose
 * stations go through `normalizeStation` before they are grouped.
 */
import { expect, it } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { normalizeStation, type ServedStation } from '../../core/stations/stationRecords';
import { groupLibraryStations, isCreatedByUser, orderNumberedCopies } from './stationGroups';

const anna: User = {
  id: 'u1',
  email: 'Anna@cafe.example',
  first_name: 'Anna',
  last_name: 'Berg',
  role: 'location',
};

// The e-mail address and the id may stand among other words, and case and outer spaces don't
// count. A full name must match as a whole, so "Anna Bergmann" fails although it starts with "Anna
// Berg".
it.each([
  { createdBy: 'Made by anna@cafe.example today', isOwn: true },
  { createdBy: ' U1 ', isOwn: true },
  { createdBy: 'anna berg', isOwn: true },
  { createdBy: 'Anna Bergmann', isOwn: false },
  { createdBy: 'Anna', isOwn: false },
  { createdBy: '', isOwn: false },
])('takes "$createdBy" for the user: $isOwn', ({ createdBy, isOwn }) => {
  expect(isCreatedByUser(createdBy, anna)).toBe(isOwn);
  expect(isCreatedByUser(createdBy, null)).toBe(false);
});

it.each([
  [
    ['Morning (3)', 'Morning', 'Noon', ' Morning (2) '],
    ['Morning', ' Morning (2) ', 'Morning (3)', 'Noon'],
  ],
  [
    ['Evening (2)', 'Noon'],
    ['Evening (2)', 'Noon'],
  ],
  [
    ['Noon (2)', 'Noon', 'Noon'],
    ['Noon', 'Noon (2)', 'Noon'],
  ],
])('puts numbered copies after their original: %s', (names, ordered) => {
  expect(orderNumberedCopies(names.map(name => ({ name }))).map(({ name }) => name)).toEqual(ordered);
});

const LONG = 'Warm strings and soft brushes until noon.';

/**
 * `more` is spread last, so a test can replace the defaults.
 */
const station = (name: string, more: ServedStation = {}) => normalizeStation({ id: name, name, ...more });
const own = (name: string, more: ServedStation = {}) => station(name, { createdBy: anna.email, ...more });

it('groups stations by origin', () => {
  // "Morning (2)" has no creator, but follows the user's "Morning". `LONG` has 41 characters, just
  // over the minimum of 40, so "Brand twin" moves too; the 39 characters of "Too short" don't
  // count.
  const groups = groupLibraryStations(
    [
      station('Brand'),
      station('Saved', { preMadeOriginId: 'p1' }),
      own('Morning', { description: LONG }),
      own('Noon', { description: LONG.slice(0, 39) }),
      station('Morning (2)'),
      station('Other (2)'),
      station('Brand twin', { description: ` ${LONG} ` }),
      station('Too short', { description: LONG.slice(0, 39) }),
      station('Colleague', { userCreated: true }),
    ],
    anna,
  );
  const names = Object.fromEntries(
    Object.entries(groups).map(([group, list]) => [group, list.map(s => s.name)]),
  );
  expect(names).toEqual({
    brand: ['Brand', 'Other (2)', 'Too short'],
    own: ['Morning', 'Brand twin', 'Morning (2)', 'Noon', 'Colleague'],
    saved: ['Saved'],
  });
});
