/*
 * Checks `decideSession` with a table: each row has an address, the facts that differ from a
 * signed-out user who is online, and the expected action. `decide` fills in the remaining facts
 * and splits the address. Everything the decision depends on, even the time, is passed in as an
 * argument, so the tests need no fake clock, storage or network.
 */
import { describe, expect, it } from 'vitest';
import { decideSession, type Situation } from './sessionDecision';

/**
 * All expiry times are relative to this 10:00 UTC: a `session` ends at 11:00 unless told
 * otherwise, an `old` one ended at 09:00.
 */
const NOW = Date.parse('2026-03-02T10:00:00Z');
/**
 * The same arguments give equal sessions, so a row can build the expected session anew instead of
 * sharing an object.
 */
const session = (token: string, expiresAt = '2026-03-02T11:00:00Z') => ({
  token,
  refreshToken: `refresh-${token}`,
  expiresAt,
  refreshTokenExpiresAt: '2026-04-02T11:00:00Z',
});
/**
 * Only the access token has expired; the refresh token is still valid. The table nevertheless
 * expects such a session to be refused in a link and dropped as an impersonation.
 */
const old = (token: string) => session(token, '2026-03-02T09:00:00Z');
/**
 * Encoding the JSON keeps any `/` or `?` in it from being read as a part of the address, which
 * `decide` splits at `?`.
 */
const link = (value: unknown) => `/impersonate/${encodeURIComponent(JSON.stringify(value))}`;
const mine = session('mine');

/**
 * `given` holds the fields of `storage` and `store` in one flat object. `token` is the stored
 * session, `session` the one in use.
 */
type Case = [
  what: string,
  address: string,
  given: Partial<Situation['storage'] & Situation['store'] & { isOffline: boolean }>,
  action: object,
];

function decide([, address, given]: Case) {
  // The lookahead splits before the `?` and keeps it: `/console?x=2` becomes `/console` and
  // `?x=2`. Without a `?`, `search` is undefined and the query empty. A second `?` would start a
  // third part, which is dropped, so rows must encode it.
  const [path = '/', search] = address.split(/(?=\?)/s);
  const { isOffline = false, ...rest } = given;
  // `rest` is spread into both objects, so each also receives the other's fields. This works only
  // as long as `storage` and `store` have no field name in common.
  return decideSession({
    storage: { token: null, impersonation: null, hasAdmin: false, redirectAfterImpersonate: null, ...rest },
    store: { session: null, isUnloaded: false, isLeaving: false, ...rest },
    address: { path, query: search ?? '' },
    network: { isOffline },
    now: NOW,
  });
}

describe('the session gate', () => {
  // The rows also fix which session wins. A stored one beats one in the URL, unless its refresh
  // token has expired, as at 09:59:59, one second before `NOW`. Even then the user is asked first,
  // with `confirmSwitch`. A stored impersonation beats the user's own session, except with
  // `hasAdmin`. Addresses such as `//evil.example` look like a path, but browsers read them as
  // another host, so they must not become a target.
  it.each<Case>([
    ['shows public pages to signed-out users', '/get-app', {}, { type: 'showPublicPage' }],
    [
      'redirects signed-out users to the sign-in page',
      '/console?x=2',
      {},
      { type: 'signIn', path: '/login?x=2' },
    ],
    [
      'returns to the page after the sign-in if its URL contains a plan',
      '/console?plan_id=p1',
      {},
      { type: 'signIn', path: '/login?plan_id=p1', returnTo: '/console?plan_id=p1' },
    ],
    [
      'does not go to another site after the sign-in',
      '//evil.example/?plan_id=1',
      {},
      { type: 'signIn', path: '/login?plan_id=1' },
    ],
    ['uses the stored session', '/console', { token: mine }, { type: 'enter', session: mine, load: true }],
    [
      'shows persisted data when offline',
      '/',
      { token: mine, isOffline: true },
      { type: 'enter', session: mine, load: false },
    ],
    ['does nothing while a session is in use', '/console', { token: mine, session: mine }, { type: 'stay' }],
    [
      'loads the missing data after an offline start',
      '/',
      { session: mine, isUnloaded: true },
      { type: 'enter', session: mine, load: true },
    ],
    [
      'does nothing while the page reloads after a sign-out',
      '/console',
      { isLeaving: true },
      { type: 'stay' },
    ],
    [
      'opens the page that was requested with an impersonation',
      '/',
      { token: mine, redirectAfterImpersonate: '/locations?a=1' },
      { type: 'enter', session: mine, load: true, path: '/locations?a=1' },
    ],
    [
      'stays on the page that was requested with an impersonation',
      '/locations',
      { token: mine, redirectAfterImpersonate: '/locations?a=1' },
      { type: 'enter', session: mine, load: true },
    ],
    [
      'uses the session in the URL, and removes it there',
      `/search?token=${encodeURIComponent(JSON.stringify(mine))}&a=1`,
      {},
      { type: 'enter', session: mine, load: true, isNew: true, path: '/search?a=1' },
    ],
    [
      'prefers the stored session to one in the URL',
      `/?token=${encodeURIComponent(JSON.stringify(session('theirs')))}`,
      { token: mine },
      { type: 'enter', session: mine, load: true, path: '/' },
    ],
    [
      'prefers a session in the URL to a stored one that can no longer be refreshed',
      `/search?token=${encodeURIComponent(JSON.stringify(session('theirs')))}&a=1`,
      { token: { ...old('mine'), refreshTokenExpiresAt: '2026-03-02T09:59:59Z' } },
      { type: 'confirmSwitch', session: session('theirs'), path: '/search?a=1' },
    ],
    ['ignores an invalid session in the URL', '/?token=1', {}, { type: 'signIn', path: '/login' }],

    [
      'uses the session of an impersonation link',
      `${link(session('theirs'))}?redirect=/locations`,
      {},
      { type: 'enter', session: session('theirs'), load: true, isNew: true, path: '/locations' },
    ],
    [
      'asks the user before a link replaces their session',
      `${link(session('theirs'))}?redirect=/locations`,
      { token: mine, session: mine },
      { type: 'confirmSwitch', session: session('theirs'), path: '/locations' },
    ],
    [
      'removes an invalid session from the URL of a public page, too',
      '/login?token=eyJ&plan_id=1',
      {},
      { type: 'showPublicPage', path: '/login?plan_id=1' },
    ],
    [
      'does not redirect from a link to another site',
      `${link(session('theirs'))}?redirect=//evil.example`,
      {},
      { type: 'enter', session: session('theirs'), load: true, isNew: true, path: '/' },
    ],
    ['refuses an expired link', link(old('theirs')), { token: mine }, { type: 'open', path: '/login' }],
    ['refuses a link without a session', link({ token: '' }), { token: mine }, { type: 'open', path: '/' }],
    ['refuses a link without a JSON object', link(1), { token: mine }, { type: 'open', path: '/' }],
    [
      'redirects from a link without a session',
      '/impersonate?redirect=/search',
      {},
      { type: 'open', path: '/search' },
    ],
    [
      'does not treat a search for "impersonate" as a link',
      '/search/impersonate',
      { token: mine },
      { type: 'enter', session: mine },
    ],

    [
      'continues to impersonate a customer',
      '/',
      { token: mine, impersonation: JSON.stringify(session('theirs')) },
      { type: 'impersonate', session: session('theirs') },
    ],
    [
      "keeps the session of a customer's location while a super admin impersonates it",
      '/',
      { token: mine, impersonation: JSON.stringify(session('theirs')), hasAdmin: true },
      { type: 'enter', session: mine },
    ],
    [
      'removes an expired impersonation',
      '/',
      { token: mine, impersonation: JSON.stringify(old('theirs')) },
      { type: 'dropImpersonation' },
    ],
    [
      'removes an invalid impersonation',
      '/',
      { token: mine, impersonation: 'x' },
      { type: 'dropImpersonation' },
    ],
  ])('%s', (...given) => {
    // `toMatchObject` ignores additional properties of the action. A row therefore can't prove
    // that a property such as `path` or `returnTo` is absent.
    expect(decide(given)).toMatchObject(given[3]);
  });

  // The table has the same address, but would not notice an additional `returnTo`, so its absence
  // is checked here.
  it('stores no path to another site', () => {
    // The description and the expected action can stay empty, because `decide` skips both.
    const action = decide(['', '//evil.example/?plan_id=1', {}, {}]);
    expect(action).not.toHaveProperty('returnTo');
  });
});
