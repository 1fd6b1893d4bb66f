// @vitest-environment happy-dom
import { act, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { fetchLocations } from '../../core/locations/locationsOperations';
import { refuse } from '../../core/store/testStore';
import { draw, testZone } from '../../zones/zoneTesting';
import { UserSection } from './UserSection';

const office = testZone('Office', { locationId: 'group' });
const canteen = testZone('Canteen', { locationId: 'group' });
const bar = testZone('Bar', { locationId: 'old town' });

const locations = [
  { _id: 'group', location_name: 'Group', is_default: true },
  { _id: 'old town', location_name: 'Old Town' },
  { _id: 'harbour', location_name: 'Harbour' },
];

it.each([
  { what: 'no zone at head office', zones: [bar, office], currentZone: office, name: undefined },
  {
    what: 'the controlled zone with its location',
    zones: [bar, office],
    currentZone: bar,
    name: 'Bar (Old Town)',
  },
  {
    what: "which of head office's zones is controlled",
    zones: [bar, office, canteen],
    currentZone: office,
    name: 'Office',
  },
  {
    what: 'only the zone if the locations are unknown',
    zones: [bar, office],
    currentZone: bar,
    answer: refuse(500),
    name: 'Bar',
  },
])('shows brand admins $what', async ({ zones, currentZone, answer = locations, name }) => {
  const { store } = draw(<UserSection />, {
    answers: { 'GET /locations': answer },
    state: {
      auth: { user: { id: 'group', email: '', role: 'brand-admin', isBrandAdmin: true, zones: ['Bar'] } },
      zones: { zones, currentZone },
    },
  });
  await act(async () => void (await store.dispatch(fetchLocations())));
  expect(screen.queryByTitle(/Bar|Office/)?.textContent).toBe(name);
});
