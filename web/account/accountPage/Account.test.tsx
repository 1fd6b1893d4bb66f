// @vitest-environment happy-dom
import { act, cleanup, screen } from '@testing-library/react';
import { useLocation } from 'react-router';
import { expect, it, vi } from 'vitest';
import { patchUser } from '../../core/auth/authActions';
import type { User } from '../../core/auth/authTypes';
import { refuse } from '../../core/store/testStore';
import { draw, press, rest } from '../../zones/zoneTesting';
import { Account } from './Account';

/**
 * Puts the query of the current URL on the page, where `query` reads it.
 */
const Query = () => <output data-testid="query">{useLocation().search}</output>;

const LOCATION_ADMIN: User = { id: 'u1', email: 'a@x.test', role: 'location-admin' };
const BRAND_ADMIN: User = { id: 'u2', email: 'b@x.test', role: 'brand-admin', isBrandAdmin: true };

/**
 * Draws the page at `/account` plus `query`. Entries in `answers` add to the default answer or
 * replace it, and `payer` sets fields such as `hasSuperAdmin` next to the user in the `auth`
 * state.
 */
const open = (user: User, query: string, answers = {}, payer = {}) =>
  draw(
    <>
      <Account />
      <Query />
    </>,
    {
      path: `/account${query}`,
      answers: { 'GET /enums/businessTypesv2': [], ...answers },
      state: { auth: { user, ...payer } },
    },
  );
const tabs = () => screen.getAllByRole('tab').map(tab => tab.textContent);
const chosen = () => screen.getByRole('tab', { selected: true }).textContent;
const query = () => screen.getByTestId('query').textContent;

it.each([
  { level: 'location', tab: 'Billing address', address: '?tab=billing-address&x=1' },
  { level: 'brand-admin', tab: 'Business details', address: '?tab=business&x=1' },
])('keeps "billing-address" in the URL until "$level" is loaded', async ({ level, tab, address }) => {
  let answer: (level: object) => void = () => {};
  // The promise hands its resolver to `answer` at once, so the test decides when the request is
  // answered.
  const held = new Promise(done => (answer = done));
  open(LOCATION_ADMIN, '?tab=billing-address&x=1', { 'GET /billing/subscription-level': () => held });
  await rest();
  // Without a level, `getAccountTabs` leaves out the billing address, so the first tab is shown.
  // The URL must stay, or the wanted tab would be forgotten before the answer "location" allows
  // it.
  expect([chosen(), query()]).toEqual(['Business details', '?tab=billing-address&x=1']);
  await act(async () => answer({ level }));
  await rest(10);
  // `x=1` shows that correcting the tab keeps the other parameters.
  expect([chosen(), query()]).toEqual([tab, address]);
});

it('reloads who pays when the record changes, and keeps the tab after an error', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  let answer: unknown = { level: 'location' };
  // `answer` is read at each request, so `renew` can change what the next one gets.
  const { store, sentTo } = open(LOCATION_ADMIN, '?tab=billing-address', {
    'GET /billing/subscription-level': () => answer,
  });
  await rest(10);
  // The time zone has no influence on the tabs. It merely changes the user's record, which
  // triggers a new request.
  const renew = async (next: unknown, timezone: string) => {
    answer = next;
    await act(async () => void store.dispatch(patchUser({ timezone })));
    await rest(10);
    return chosen();
  };
  // The failed request keeps the level "location" from the first one, and with it the tab.
  expect(await renew(refuse(500), 'Europe/Paris')).toBe('Billing address');
  expect(await renew({ level: 'brand-admin' }, 'Europe/Rome')).toBe('Business details');
  // One request for the first load and one for each of the two changes: the failed one isn't
  // repeated.
  expect(sentTo('GET /billing/subscription-level')).toHaveLength(3);
});

it('hides the plan from a brand admin if a reseller pays', async () => {
  open(BRAND_ADMIN, '');
  const all = ['Business details', 'Language', 'Login and privacy', 'Plan & Billing', 'Advanced settings'];
  expect(tabs()).toEqual(all);
  await press('Language', 'tab');
  expect(query()).toBe('?tab=language');
  // Removes the first page, as `screen` would otherwise find the tabs of both.
  cleanup();
  const { sentTo } = open(BRAND_ADMIN, '?tab=subscription', {}, { hasSuperAdminLoading: true });
  await rest();
  // While it is unknown whether a reseller pays, no subscriptions may be requested, even though
  // the URL asks for that tab.
  expect(sentTo('GET /billing/subscriptions')).toEqual([]);
  cleanup();
  open(BRAND_ADMIN, '?tab=subscription', {}, { hasSuperAdmin: true });
  await rest();
  expect(tabs()).toEqual(all.filter(name => name !== 'Plan & Billing'));
  // The tab in the URL isn't allowed, so the page falls back to the first one and corrects the
  // URL.
  expect([chosen(), query()]).toEqual(['Business details', '?tab=business']);
});
