// @vitest-environment happy-dom
import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { refuse, type Answers } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import { draw, press, rest, testZone } from '../../zones/zoneTesting';
import { BillingAddressTab } from './BillingAddressTab';
import { CheckoutModal } from './CheckoutModal';
import { PaymentDueBanner } from './PaymentDueBanner';
import { SubscriptionModal } from './SubscriptionModal';
import { SubscriptionPreferenceModal } from './SubscriptionPreferenceModal';

// Only the first test uses fake timers, but they would stay in place for the following ones, which
// wait for real time to pass.
afterEach(() => vi.useRealTimers());

const USER: User = { id: 'u1', email: 'a@x.test', role: 'brand-admin', isBrandAdmin: true };
const HOUR_MS = 3_600_000;

it('counts the days since a payment was due, also while the page stays open', () => {
  vi.useFakeTimers({ now: 0 });
  // One hour overdue at the faked time 0. A day that has begun counts as whole, so the banner
  // starts with 1 day.
  const subscriptionDueSince = new Date(-HOUR_MS).toISOString();
  const late: User = { ...USER, subscriptionState: 'SUBSCRIBED', subscriptionDueSince };
  draw(<PaymentDueBanner />, { state: { auth: { user: late } } });
  expect(screen.getByText(/is 1 day overdue/)).toBeTruthy();
  // The banner's timer is set for 23 hours and 1 ms. At that moment 24 hours and 1 ms have passed
  // since the due time, which rounds up to 2 days. The timer after that is due a full day later,
  // outside of this step.
  act(() => void vi.advanceTimersByTime(24 * HOUR_MS));
  expect(screen.getByText(/is 2 days overdue/)).toBeTruthy();
});

// The due date is set on purpose, so only the state "TRIAL" can be what hides the banner. Its
// button stands for the whole banner here.
it('shows no banner without a subscription', () => {
  const left: User = { ...USER, subscriptionState: 'TRIAL', subscriptionDueSince: '2026-01-01' };
  draw(<PaymentDueBanner />, { state: { auth: { user: left } } });
  expect(screen.queryByRole('button')).toBeNull();
});

// Covers the three ways to end without an address: a refusal with a message, a refusal without
// one, and a successful answer that contains no portal session. Only the first has a text of its
// own to show.
it.each([
  { answer: refuse(403, { message: 'Ask your head office' }), shown: 'Ask your head office' },
  { answer: refuse(500), shown: 'Failed to load billing portal' },
  { answer: {}, shown: 'Failed to load billing portal' },
])('shows "$shown" if the portal cannot be loaded', async ({ answer, shown }) => {
  vi.spyOn(console, 'error').mockReturnValue();
  draw(<SubscriptionModal />, { answers: { 'GET /billing/portal': answer } });
  await rest(10);
  expect(screen.getByText(shown)).toBeTruthy();
});

// The portal's answer is empty, so no iframe is loaded; closing has to reload even then. The store
// starts with an inactive zone, so the active one can only come from the new request.
it('reloads the zones when the portal is closed: a payment can unlock them', async () => {
  const { store } = draw(<SubscriptionModal />, {
    answers: {
      'GET /billing/portal': {},
      'GET /zones': [testZone('Bar', { active: true })],
    },
    state: { zones: { zones: [testZone('Bar', { active: false })] } },
  });
  await press('Close');
  // The reload is started but not awaited by the dialog, so the test has to poll the store.
  await vi.waitFor(() => expect(store.getState().zones.zones).toMatchObject([{ active: true }]));
});

/**
 * Opens the dialog through the store, with the target "invite". A successful save must therefore
 * lead to the invitation dialog.
 */
function askWhoPays(answers: Answers) {
  const test = draw(<SubscriptionPreferenceModal />, { answers, state: { auth: { user: USER } } });
  act(() => void test.store.dispatch(uiActions.openSubscriptionPreferenceModal('invite')));
  return test;
}

it('continues only after the choice was saved', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const error = vi.spyOn(toasts, 'showGeneralError').mockReturnValue();
  // The answer below reads this variable at each request, so the same dialog can be refused first
  // and accepted later.
  let isRefused = true;
  const { store, sentTo } = askWhoPays({ 'POST /user/settings': () => (isRefused ? refuse(500) : {}) });
  const ui = () => store.getState().ui;
  // Picks the card that isn't preselected. Otherwise the body checked below would also match if
  // the choice were ignored.
  await press(/^Decentralized billing/, 'radio');
  await press('Continue to invitation');
  await rest(10);
  expect(error).toHaveBeenCalledOnce();
  // After the refusal the question is still open and the invitation isn't.
  expect([ui().subscriptionPreferenceModalOpen, ui().inviteLocationModalOpen]).toEqual([true, false]);
  isRefused = false;
  await press('Continue to invitation');
  await rest(10);
  // The first request was the refused one, so the last is checked. It also shows that the choice
  // survived the error.
  expect(sentTo('POST /user/settings').at(-1)?.body).toEqual({ subscriptionLevel: 'location' });
  expect([ui().subscriptionPreferenceModalOpen, ui().inviteLocationModalOpen]).toEqual([false, true]);
});

it('returns to the previous dialog', async () => {
  const { store, sentTo } = askWhoPays({});
  await press('Cancel');
  expect(store.getState().ui.locationOptionsModalOpen).toBe(true);
  expect(sentTo('POST /user/settings')).toEqual([]);
});

/**
 * Has just the required fields, so the form accepts it without the optional ones.
 */
const ADDRESS = { first_name: 'A', last_name: 'B', line1: 'Pier 1', city: 'C', zip: '1', country: 'DE' };

// `sent` lists the bodies of the PATCH requests. By default that is one body with exactly the
// typed fields, so an unchanged field that is sent along fails the test. The last case expects no
// request at all, but still the success message.
it.each([
  { what: 'a new one', stored: new Response(''), typed: ADDRESS },
  { what: 'one that could not be loaded', stored: refuse(503), typed: ADDRESS },
  { what: 'only a changed line', stored: { ...ADDRESS, line3: null }, typed: { line1: 'Pier 2' } },
  { what: 'a line that was emptied', stored: { ...ADDRESS, line2: 'Left' }, typed: { line2: '' } },
  { what: 'nothing unchanged', stored: ADDRESS, typed: {}, sent: [] },
])('saves a billing address: $what', async ({ stored, typed, sent = [typed] }) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { sentTo } = draw(<BillingAddressTab />, {
    answers: { 'GET /billing/billing-address': stored, 'PATCH /billing/billing-address': {} },
  });
  // The form is remounted when the address arrives. Anything typed before that would be lost.
  await rest(10);
  for (const [name, value] of Object.entries(typed)) {
    // The form has no name, so antd uses the plain field name as the id of each input. A name
    // without an input is skipped here, but then it is missing from the sent body and the test
    // fails.
    const field = document.getElementById(name);
    if (field) fireEvent.change(field, { target: { value } });
  }
  await press('Save');
  await rest(50);
  expect(sentTo('PATCH /billing/billing-address').map(({ body }) => body)).toEqual(sent);
  expect(screen.getByText('Billing address saved successfully.')).toBeTruthy();
});

// The form must not go back to the loaded zip "1" after a refusal, or the user would have to type
// the correction from scratch.
it('keeps a refused billing address in the form, and shows the reason', async () => {
  draw(<BillingAddressTab />, {
    answers: {
      'GET /billing/billing-address': ADDRESS,
      'PATCH /billing/billing-address': refuse(400, { message: 'No such zip' }),
    },
  });
  await rest(10);
  fireEvent.change(screen.getByLabelText('Zip code'), { target: { value: '0' } });
  await press('Save');
  await rest(50);
  expect(screen.getByRole('alert').textContent).toBe('No such zip');
  expect(screen.getByLabelText<HTMLInputElement>('Zip code').value).toBe('0');
});

it('reloads user and zones when a checkout closes, and keeps the current zone', async () => {
  // The second zone is the current one, but the first is active. A reload that chose the first or
  // the active zone instead of keeping the current one would be noticed.
  const zones = ['z1', 'z2'].map(id => ({ _id: id, id, name: id, active: id === 'z1', isStreaming: false }));
  const { store, sentTo } = draw(<CheckoutModal />, {
    answers: { 'GET /user/me': USER, 'GET /zones': zones },
    state: { auth: { user: USER }, zones: { zones, currentZone: zones[1] } },
  });
  act(() => void store.dispatch(uiActions.openCheckoutModal('')));
  await press('Close');
  await rest(20);
  // One request each: closing the dialog must trigger the reload exactly once.
  expect([sentTo('GET /user/me').length, sentTo('GET /zones').length]).toEqual([1, 1]);
  expect(store.getState().zones.currentZone?.id).toBe('z2');
});
