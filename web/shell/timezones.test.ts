import { expect, it } from 'vitest';
import { lookupTimezoneFromAddress } from '../core/schedules/timezones';
import { withTimezones } from './timezones';

it('knows the clock of a place once a page needs it', async () => {
  const phoenix = { lat: 33.45, lng: '-112.07', country: 'US' };
  expect(lookupTimezoneFromAddress(phoenix)).toBeNull();
  await withTimezones(async () => () => null)();
  expect(lookupTimezoneFromAddress(phoenix)).toBe('America/Phoenix');
});
