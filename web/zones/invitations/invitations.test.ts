/*
 * Checks how addresses are extracted, how the results of sending are sorted into groups, and how
 * invitations are filtered and ordered. The parsing and listing tests call pure functions, while
 * the sending test needs a test store that answers the requests. No component is drawn.
 */
import { expect, it, vi } from 'vitest';
import { createTestStore, refuse } from '../../core/store/testStore';
import { splitEmailText, uniqueLowercaseEmails, validEmails } from './emailLists';
import { listInvitations } from './listInvitations';
import { sendInvitations } from './sendInvitations';

// The cases cover mixed separators with a stray word, duplicates that differ only in case,
// addresses with two at signs or no dot, names around angle brackets, and a missing value.
it.each([
  ['a@x.test; b@x.test,\n c@x.test word', ['a@x.test', 'b@x.test', 'c@x.test']],
  [['A@x.test', 'a@x.test', 'two@at@x.test', 'no@dot'], ['a@x.test']],
  ['"Ada B." <ada@x.test>, Bo<bo@x.test>', ['ada@x.test', 'bo@x.test']],
  [undefined, []],
])('finds the addresses in %j', (text, expected) => expect(uniqueLowercaseEmails(text)).toEqual(expected));

// `validEmails` drops only exact duplicates, so both spellings remain until
// `uniqueLowercaseEmails` merges them.
it('keeps capital letters in addresses until they are sent', () => {
  expect(splitEmailText(' , ')).toEqual([]);
  expect(validEmails('A@x.test a@x.test')).toEqual(['A@x.test', 'a@x.test']);
});

const isBrand = refuse(409, { code: 'LOCATION_ALREADY_BRAND_ADMIN' });

// The same refusal counts as `hasBrandAdmin` for a single address, but as an ordinary failure
// among several.
it.each([
  { emails: ['brand@x.test'], sent: [], failed: [], hasBrandAdmin: true },
  {
    emails: ['brand@x.test', 'a@x.test'],
    sent: ['a@x.test'],
    failed: ['brand@x.test'],
    hasBrandAdmin: false,
  },
])('returns which of $emails were invited', async ({ emails, ...expected }) => {
  vi.spyOn(console, 'error').mockReturnValue();
  createTestStore({
    answers: {
      'POST /locations/invite': ({ body }) => (JSON.stringify(body).includes('brand') ? isBrand : {}),
    },
  });
  expect(await sendInvitations(emails)).toEqual(expected);
});

it.each([
  { status: '', search: '', expected: ['new', 'old'] },
  { status: 'valid', search: '', expected: ['new'] },
  { status: 'expired', search: 'OLD', expected: ['old'] },
])('lists "$status" invitations with "$search": $expected', ({ status, search, expected }) => {
  const invitations = [
    { _id: 'old', inviteeEmail: 'old@x.test', createdAt: '2026-01-01', expiresAt: '2026-01-08' },
    { _id: 'new', inviteeEmail: 'new@x.test', createdAt: '2026-01-05', expiresAt: '2026-01-12' },
  ];
  // January 10 lies between the two expiry dates, so "old" has expired and "new" is valid. The
  // input is oldest first, so the unfiltered case also proves the sorting.
  const shown = listInvitations(invitations, { status, search, now: Date.parse('2026-01-10') });
  expect(shown.map(({ _id }) => _id)).toEqual(expected);
});
