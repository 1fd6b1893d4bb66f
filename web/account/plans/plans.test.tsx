// @vitest-environment happy-dom
import { act, screen } from '@testing-library/react';
import { useLocation } from 'react-router';
import { beforeEach, expect, it, vi } from 'vitest';
import type { AuthState, User } from '../../core/auth/authTypes';
import { refuse, type Answers } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import type { PricingPlan } from '../../core/users/billingTypes';
import { patchUser } from '../../core/auth/authActions';
import { draw, press, rest } from '../../zones/zoneTesting';
import { computeSlidesToShow, getMonthlyPrices, listOfferedPlans } from './planRules';
import { planNameFromPlanId, planTierName } from './planTiers';
import { PricingPlans } from './PricingPlans';
import { useCheckoutFromAddress } from './useCheckoutFromAddress';
import { currencyOfCountry, preferredCurrencyKey, readPreferredCurrency } from './usePricingCurrency';

/**
 * A yearly USD plan that is on sale by default, so a test names only what differs. The default id
 * rule matters: listOfferedPlans offers a yearly plan only if its id contains a "1".
 */
const plan = (id: string, more: Partial<PricingPlan> = {}): PricingPlan => ({
  id,
  name: 'Meadow yearly',
  price: 960,
  period: 1,
  periodUnit: 'year',
  currencyCode: 'USD',
  status: 'active',
  description: '',
  invoiceName: '',
  enabledInPortal: true,
  ...more,
});

it('offers the plans that are sold, cheapest first, and always the one without a fixed price', () => {
  // Each plan after the first two breaks one rule of the yearly USD offer: "old" has no "1" in its
  // id, "month" has the wrong period, "euro-1" the wrong currency, and "hidden-1" is not enabled
  // in the portal.
  const plans = [
    plan('summit-1', { price: 2000 }),
    plan('meadow-1'),
    plan('old'),
    plan('month', { periodUnit: 'month' }),
    plan('euro-1', { currencyCode: 'EUR' }),
    plan('hidden-1', { enabledInPortal: false }),
  ];
  const offered = (period: 'month' | 'year', currency: 'USD' | 'GBP') =>
    listOfferedPlans(plans, { period, currency }).map(({ id }) => id);
  expect(offered('year', 'USD')).toEqual(['meadow-1', 'summit-1', 'harbor-plan']);
  // The id "month" has no "1" either, but that rule holds for yearly plans only.
  expect(offered('month', 'USD')).toEqual(['month', 'harbor-plan']);
  // No GBP plan exists, so only the plan on request is left. It is appended after the sort,
  // because its price of -1 would otherwise put it first.
  expect(offered('year', 'GBP')).toEqual(['harbor-plan']);
});

it('returns the monthly prices by tier, without plans on request', () => {
  const monthly = { periodUnit: 'month' } as const;
  // The price of -1 equals ON_REQUEST, so the second plan must be dropped. Otherwise the map would
  // hold -1 as the monthly price of Summit.
  const plans = [
    plan('meadow', { ...monthly, price: 100 }),
    plan('s', { ...monthly, name: 'SMT', price: -1 }),
  ];
  expect([...getMonthlyPrices(plans, 'USD')]).toEqual([['Meadow', 100]]);
});

// A width of 900 reaches only the step at 800, which gives 1 + 1 = 2 cards. At 1700 all three
// steps are reached, so 4 cards would fit, but `most` caps them at 3. An embedded row of 1000 px
// passes 640 but not 1020. The number of plans is applied last, so an empty list gives 0 in spite
// of the minimum of one.
it.each([
  { width: 900, plans: 4, shown: 2 },
  { width: 1700, plans: 4, most: 3, shown: 3 },
  { width: 1700, plans: 1, shown: 1 },
  { width: 1000, plans: 3, layout: 'embedded' as const, shown: 2 },
  { width: 0, plans: 0, shown: 0 },
])(
  '$shown of $plans plans fit into $width px',
  ({ width, plans, most, layout = 'standalone' as const, shown }) =>
    expect(computeSlidesToShow(width, plans, { layout, maxSlidesToShow: most })).toBe(shown),
);

it('reads the tier from names and ids, also from abbreviations', () => {
  // Underscores count as spaces and only the first word is kept, without digits. A name with no
  // known tier, such as "Basic", is returned as it is.
  expect(['Summit_2 yearly', 'SMT', 'Meadow', 'Basic 1'].map(planTierName)).toEqual([
    'Summit',
    'Summit',
    'Meadow',
    'Basic',
  ]);
  // A full tier name may stand anywhere in the id, but an abbreviation must be a whole run of
  // letters. That is why "smtx" gives no tier, while "MDW_1" is split at the underscore and the
  // digit and matches.
  expect(['my-summit-1', 'smt-eur', 'smtx', 'MDW_1', 'harbor-1', ''].map(planNameFromPlanId)).toEqual([
    'Summit',
    'Summit',
    '',
    'Meadow',
    '',
    '',
  ]);
});

// Case does not matter, and both GB and UK stand for the United Kingdom. A country outside the
// lists, real or not, falls back to USD.
it.each([
  ['UK', 'GBP'],
  ['de', 'EUR'],
  ['au', 'USD'],
  ['ca', 'CAD'],
  ['xx', 'USD'],
])('%s pays in %s', (country, currency) => expect(currencyOfCountry(country)).toBe(currency));

it('the first user takes over the currency that earlier releases stored for all', () => {
  localStorage.setItem('orvalia_preferred_currency', 'EUR');
  // JPY is not among the offered currencies, so it must count as no choice at all.
  localStorage.setItem(preferredCurrencyKey('u2'), 'JPY');
  // The order of the reads matters. The first one moves EUR to the key of u1 and removes the
  // shared entry, so u2 finds nothing to take over, and the last read gets EUR from the user's own
  // key.
  expect([readPreferredCurrency('u1'), readPreferredCurrency('u2'), readPreferredCurrency('u1')]).toEqual([
    'EUR',
    undefined,
    'EUR',
  ]);
  expect(localStorage.getItem('orvalia_preferred_currency')).toBeNull();
});

/**
 * The archived plan is in the list but not for sale, unlike an id that the list doesn't contain.
 */
const PLANS = [plan('meadow-1'), plan('gone-1', { status: 'archived' })];
/**
 * Renders the query string, so that a test can see whether `plan_id` is still in the URL.
 */
const Checkout = () => {
  useCheckoutFromAddress(PLANS);
  return <p>{useLocation().search}</p>;
};
const USER: User = { id: 'u1', email: 'a@x.test', role: 'location' };

beforeEach(() => vi.restoreAllMocks());

/**
 * Opens the page as a signed-in user with a plan in the URL. `requesting` has to be false, since
 * the hook waits until the user is known. `asked` is a function because requests are sent after
 * the drawing, and it must read them at the time of the call.
 */
function arrive(planId: string, answers: Answers, auth: Partial<AuthState> = {}) {
  const path = `/pricing?plan_id=${planId}`;
  const state = { auth: { user: USER, requesting: false, ...auth } };
  const test = draw(<Checkout />, { path, answers, state });
  return { ...test, asked: () => test.sentTo('POST /billing/full-page-checkout').map(({ body }) => body) };
}

// An unknown id is still sent, because isForSale leaves the decision to the service. "harbor-plan"
// isn't in PLANS either, but it is refused by its id.
it.each([
  { id: 'meadow-1', asked: [{ planId: 'meadow-1' }] },
  { id: 'unknown', asked: [{ planId: 'unknown' }] },
  { id: 'gone-1', asked: [] },
  { id: 'harbor-plan', asked: [] },
])('after a sign-in with "$id" in the URL, requests $asked', async ({ id, asked: expected }) => {
  const url = 'https://pay.test/1';
  const { asked, store } = arrive(id, { 'POST /billing/full-page-checkout': { url } });
  await rest(10);
  expect(asked()).toEqual(expected);
  expect(store.getState().ui.checkoutUrl).toBe(expected.length > 0 ? url : '');
});

it.each([
  { who: 'a location admin', auth: { user: { ...USER, role: 'location-admin' as const } } },
  { who: 'a user whose plan a reseller pays', auth: { hasSuperAdmin: true } },
])('$who can buy no plan, neither by URL nor on its card', async ({ auth }) => {
  const { asked } = arrive('meadow-1', {}, auth);
  await rest(10);
  expect(asked()).toEqual([]);
  // The hook has removed the parameter, so it has decided against a checkout and is not just
  // waiting for selectPaysForPlan to be defined.
  expect(screen.queryByText('?plan_id=meadow-1')).toBeNull();
  // With a stored currency, usePricingCurrency settles at once and asks no service for the
  // country.
  localStorage.setItem(preferredCurrencyKey('u1'), 'USD');
  const { sentTo } = draw(<PricingPlans />, {
    answers: { 'GET /plans': PLANS.slice(0, 1) },
    state: { auth: { user: USER, requesting: false, ...auth } },
  });
  await rest(10);
  await press('Get Started');
  expect(sentTo('POST /billing/full-page-checkout')).toEqual([]);
  // The button keeps its place and text, and its description gives the reason why a click starts
  // nothing.
  expect(screen.getByRole('button', { name: 'Get Started' }).getAttribute('aria-description')).toMatch(
    /managed/,
  );
});

// A URL that must not be opened, a response without a URL, and a failed request all end in the
// same catch block of startCheckout, and so in the same message.
it.each([{ url: 'javascript:alert(1)' }, {}, refuse(500)])(
  'shows one error if the response to a checkout is %o',
  async answer => {
    vi.spyOn(console, 'error').mockReturnValue();
    const error = vi.spyOn(toasts, 'showErrorToast').mockReturnValue();
    const { asked, store } = arrive('meadow-1', { 'POST /billing/full-page-checkout': answer });
    await rest(10);
    // The user's record is refreshed regularly, which must not start another checkout.
    store.dispatch(patchUser({ timezone: 'Europe/Paris' }));
    await rest(10);
    // The patched record has the same user id, and the effect depends on the id rather than on the
    // user object. So it doesn't run again, although the plan is still in the URL after the
    // failure.
    expect(asked()).toHaveLength(1);
    expect(error.mock.calls).toEqual([['Failed to start checkout process. Please try again.']]);
    expect(store.getState().ui.checkoutModalOpen).toBe(false);
    expect(screen.queryByRole('dialog')).toBeNull();

    // The user opens a checkout from a plan's card. Afterwards a reload must not start another one.
    expect(screen.queryByText('?plan_id=meadow-1')).toBeTruthy();
    // Opening the dialog sets `checkoutModalOpen`, which is what makes the hook remove the plan
    // from the URL.
    act(() => void store.dispatch(uiActions.openCheckoutModal('https://pay.test/2')));
    await rest(10);
    expect(screen.queryByText('?plan_id=meadow-1')).toBeNull();
  },
);

it.each([
  { change: 'none', isAsked: true },
  { change: 'Monthly', isAsked: false },
])('after clicks on a yearly plan and then on $change, opens the checkout: $isAsked', async test => {
  localStorage.setItem(preferredCurrencyKey('u1'), 'USD');
  // Holds the function that completes the pending request, so the test can let the response arrive
  // after the user's next click.
  let answer = () => {};
  const checkout = () => new Promise(done => (answer = () => done({ url: 'https://pay.test/1' })));
  const { store } = draw(<PricingPlans />, {
    answers: { 'GET /plans': PLANS.slice(0, 1), 'POST /billing/full-page-checkout': checkout },
    state: { auth: { user: USER, requesting: false } },
  });
  await rest(10);
  await press('Get Started');
  // Changing the period makes the pending request outdated: its `isWanted` then returns false, and
  // the response is dropped without a dialog or an error.
  if (test.change !== 'none') await press(test.change, 'radio');
  answer();
  await rest(10);
  expect(store.getState().ui.checkoutModalOpen).toBe(test.isAsked);
});
