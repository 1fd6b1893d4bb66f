// @vitest-environment happy-dom
import { act, fireEvent, screen, within } from '@testing-library/react';
import { expect, it } from 'vitest';
import { refuse } from '../../core/store/testStore';
import { draw, press } from '../../zones/zoneTesting';
import { changeInterfaceLanguage } from '../../texts/language';
import { readPrice } from './clientRules';
import { UserManagementPage } from './UserManagementPage';

/**
 * The two records cover the fallbacks: the first has no currency and counts as EUR, the second has
 * no company name and no price, so it is found by its e-mail address and its price counts as 0.
 */
const CLIENTS = [
  {
    _id: 'a',
    email: 'greta@example.com',
    company_name: 'Hotel Kranichhof',
    zonesCount: 4,
    costPerZone: 10,
    revenuePerZone: 12.5,
  },
  { _id: 'b', email: 'hugo@example.com', zonesCount: 2, costPerZone: 9, currency: 'GBP' },
];

/**
 * Draws the page with answers for both requests. Entries in `answers` come last, so a test can
 * replace a default or add another request.
 */
async function openPage(answers = {}) {
  const test = draw(<UserManagementPage />, {
    answers: { 'GET /reseller/users': CLIENTS, 'GET /reseller/summary': { totalZones: 6 }, ...answers },
  });
  // The name appears once the skeleton has given way to the list. Without this wait, the tests
  // would look for cards that don't exist yet.
  await screen.findByText('Hotel Kranichhof');
  // Reads the values on a client's card in their order: zones, cost, price, margin.
  const figures = (name: string) =>
    [...(screen.getAllByText(name)[0]?.closest('li')?.querySelectorAll('dd') ?? [])].map(
      ({ textContent }) => textContent,
    );
  return { ...test, figures };
}

it('shows the margin of each client, also without a price', async () => {
  const { figures } = await openPage();
  // The margin is (12.5 - 10) * 4 = 10.
  expect(figures('Hotel Kranichhof')).toEqual(['4', '10 EUR', '12.50 EUR', '10.00 EUR / monthly']);
  // Without a price, the margin is (0 - 9) * 2 = -18.
  expect(figures('hugo@example.com')).toEqual(['2', '9 GBP', '0.00 GBP', '-18.00 GBP / monthly']);
  // The summary in `openPage` has no `marginPercent`, which therefore shows as zero.
  expect(screen.getByText('0%')).toBeTruthy();
});

it('finds a client by any part of its name', async () => {
  await openPage();
  const search = (text: string) =>
    fireEvent.change(screen.getByLabelText(/Search clients/), { target: { value: text } });
  // Capitals and outer spaces don't matter, and the text may stand in the middle of the name.
  search(' KRANICH ');
  expect(screen.getAllByRole('listitem')).toHaveLength(1);
  search('nobody');
  expect(screen.getByText('No clients found')).toBeTruthy();
});

// The same text can mean different prices. Before three digits, "." groups thousands in German, so
// "1.200" is 1200, but "0.995" stays a decimal because a group can't start with 0. If both signs
// occur, the last one is the decimal sign: "1.234,50" is 1234.5 in English, too.
it.each([
  {
    language: 'de',
    prices: { '12,5': 12.5, '12.50 €': 12.5, '1.234,50': 1234.5, '1.200': 1200, '0.995': 0.995 },
  },
  {
    language: 'en',
    prices: {
      '12,5': 12.5,
      '12.50': 12.5,
      'EUR 12': 12,
      free: '',
      '1e3': '',
      '1k': '',
      '1,234.50': 1234.5,
      '1,200': 1200,
      '1.234,50': 1234.5,
    },
  },
])('reads prices as they are typed in "$language"', async ({ language, prices }) => {
  await changeInterfaceLanguage(language);
  const read = Object.keys(prices).map(typed => [typed, readPrice(typed)]);
  // Restored before the check, so that a failure here doesn't leave the following tests in German.
  await changeInterfaceLanguage('en');
  expect(Object.fromEntries(read)).toEqual(prices);
});

it('shows the price that was sent if the response has none', async () => {
  const { figures, sentTo } = await openPage({ 'POST /reseller/pricing/a': {} });
  await act(async () => {
    fireEvent.click(screen.getAllByRole('button', { name: 'Edit resell price' })[0] as Element);
  });
  const dialog = within(screen.getByRole('dialog'));
  fireEvent.change(dialog.getByRole('spinbutton'), { target: { value: '20' } });
  await press('Update price');
  expect(sentTo('POST /reseller/pricing/a')[0]?.body).toEqual({
    resellerBillingPricePerZone: '20',
    currency: 'EUR',
  });
  // The card shows the new price at once, with a margin of (20 - 10) * 4 = 40.
  expect(figures('Hotel Kranichhof').slice(2)).toEqual(['20.00 EUR', '40.00 EUR / monthly']);
  // The first request comes from opening the page, the second from saving, because a new price
  // changes the totals.
  expect(sentTo('GET /reseller/summary')).toHaveLength(2);
});

// The first three prices fail in the form, so no request is sent: "-5" is below the minimum, and
// "abc" is read as empty. The last one is valid, but the service refuses it. The dialog stays open
// in all four cases.
it.each([
  { typed: '-5', answer: {}, says: 'Please enter a price', requests: 0 },
  { typed: '', answer: {}, says: 'Please enter a price', requests: 0 },
  { typed: 'abc', answer: {}, says: 'Please enter a price', requests: 0 },
  { typed: '20', answer: refuse(500), says: 'Something went wrong', requests: 1 },
])('shows "$says" for the price "$typed"', async ({ typed, answer, says, requests }) => {
  const { sentTo } = await openPage({ 'POST /reseller/pricing/a': answer });
  await act(async () => {
    fireEvent.click(screen.getAllByRole('button', { name: 'Edit resell price' })[0] as Element);
  });
  fireEvent.change(screen.getByRole('spinbutton'), { target: { value: typed } });
  await press('Update price');
  await screen.findByText(says, { exact: false });
  expect(sentTo('POST /reseller/pricing/a')).toHaveLength(requests);
  expect(screen.queryByRole('dialog')).toBeTruthy();
});

// The sentences are the English texts that users read. The first differs from the key that the
// component passes to `t`.
it.each([
  { code: 'USER_NOT_A_BRAND_ADMIN', sentence: 'You can only invite clients' },
  { code: 'OTHER', sentence: 'Failed to send invitation' },
])('shows the error $code below the address, and moves the focus there', async ({ code, sentence }) => {
  await openPage({ 'POST /invite-brand-admin': refuse(400, { code }) });
  await press('Invite new client');
  const field = screen.getByLabelText('Email Address');
  // The address would break the e-mail rule with its outer spaces, so the request is reached only
  // if the field drops them.
  fireEvent.change(field, { target: { value: ' x@example.com ' } });
  // `autoFocus` has put the focus here already. Without this step, the last check would pass even
  // if the error didn't move it.
  field.blur();
  await press('Send Invitation');
  await screen.findByText(sentence);
  expect(document.activeElement).toBe(field);
});
