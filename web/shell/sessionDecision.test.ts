import { describe, expect, it } from 'vitest';
import { decideSession, type Situation } from './sessionDecision';

const NOW = Date.parse('2026-03-02T10:00:00Z');
const session = (token: string, expiresAt = '2026-03-02T11:00:00Z') => ({
  token,
  refreshToken: `refresh-${token}`,
  expiresAt,
  refreshTokenExpiresAt: '2026-04-02T11:00:00Z',
});
const old = (token: string) => session(token, '2026-03-02T09:00:00Z');
const link = (value: unknown) => `/impersonate/${encodeURIComponent(JSON.stringify(value))}`;
const mine = session('mine');

type Case = [
  what: string,
  address: string,
  given: Partial<Situation['storage'] & Situation['store'] & { isOffline: boolean }>,
  action: object,
];

function decide([, address, given]: Case) {
  const [path = '/', search] = address.split(/(?=\?)/s);
  const { isOffline = false, ...rest } = given;
  return decideSession({
    storage: { token: null, impersonation: null, hasAdmin: false, redirectAfterImpersonate: null, ...rest },
    store: { session: null, isUnloaded: false, isLeaving: false, ...rest },
    address: { path, query: search ?? '' },
    network: { isOffline },
    now: NOW,
  });
}

describe('the session gate', () => {
  it.each<Case>([
    ['lets a visitor see public pages', '/get-app', {}, { type: 'receiveVisitor' }],
    ['sends a visitor to the sign-in page', '/console?x=2', {}, { type: 'signIn', path: '/login?x=2' }],
    [
      'remembers where somebody with a plan wanted to go',
      '/console?plan_id=p1',
      {},
      { type: 'signIn', path: '/login?plan_id=p1', returnTo: '/console?plan_id=p1' },
    ],
    [
      'remembers no way to another site',
      '//evil.example/?plan_id=1',
      {},
      { type: 'signIn', path: '/login?plan_id=1' },
    ],
    [
      'takes up the stored session',
      '/console',
      { token: mine },
      { type: 'enter', session: mine, load: true },
    ],
    [
      'shows what is there without a network',
      '/',
      { token: mine, isOffline: true },
      { type: 'enter', session: mine, load: false },
    ],
    ['leaves a session at work alone', '/console', { token: mine, session: mine }, { type: 'stay' }],
    [
      'loads what an offline start left out',
      '/',
      { session: mine, isUnloaded: true },
      { type: 'enter', session: mine, load: true },
    ],
    ['waits for the page that a sign-out loads', '/console', { isLeaving: true }, { type: 'stay' }],
    [
      'goes on to the page that an impersonation wanted',
      '/',
      { token: mine, redirectAfterImpersonate: '/locations?a=1' },
      { type: 'enter', session: mine, load: true, path: '/locations?a=1' },
    ],
    [
      'stays where the impersonation wanted to go',
      '/locations',
      { token: mine, redirectAfterImpersonate: '/locations?a=1' },
      { type: 'enter', session: mine, load: true },
    ],
    [
      'takes a session out of the address',
      `/search?token=${encodeURIComponent(JSON.stringify(mine))}&a=1`,
      {},
      { type: 'enter', session: mine, load: true, isNew: true, path: '/search?a=1' },
    ],
    [
      'prefers the stored session to one in the address',
      `/?token=${encodeURIComponent(JSON.stringify(session('theirs')))}`,
      { token: mine },
      { type: 'enter', session: mine, load: true, path: '/' },
    ],
    [
      'prefers a session in the address to a stored one that can no longer be refreshed',
      `/search?token=${encodeURIComponent(JSON.stringify(session('theirs')))}&a=1`,
      { token: { ...old('mine'), refreshTokenExpiresAt: '2026-03-02T09:59:59Z' } },
      { type: 'confirmSwitch', session: session('theirs'), path: '/search?a=1' },
    ],
    ['takes nonsense in the address for none', '/?token=1', {}, { type: 'signIn', path: '/login' }],

    [
      'follows an impersonation link',
      `${link(session('theirs'))}?redirect=/locations`,
      {},
      { type: 'enter', session: session('theirs'), load: true, isNew: true, path: '/locations' },
    ],
    [
      'leaves the session at work alone until its user has agreed',
      `${link(session('theirs'))}?redirect=/locations`,
      { token: mine, session: mine },
      { type: 'confirmSwitch', session: session('theirs'), path: '/locations' },
    ],
    [
      'takes a session that is none out of the address of a public page, too',
      '/login?token=eyJ&plan_id=1',
      {},
      { type: 'receiveVisitor', path: '/login?plan_id=1' },
    ],
    [
      'follows no link out of the application',
      `${link(session('theirs'))}?redirect=//evil.example`,
      {},
      { type: 'enter', session: session('theirs'), load: true, isNew: true, path: '/' },
    ],
    ['refuses an old link', link(old('theirs')), { token: mine }, { type: 'open', path: '/login' }],
    ['refuses a link without a session', link({ token: '' }), { token: mine }, { type: 'open', path: '/' }],
    ['refuses a link that is no record', link(1), { token: mine }, { type: 'open', path: '/' }],
    ['goes on from an empty link', '/impersonate?redirect=/search', {}, { type: 'open', path: '/search' }],
    [
      'takes a search for the word for a search',
      '/search/impersonate',
      { token: mine },
      { type: 'enter', session: mine },
    ],

    [
      'goes back to acting as a customer',
      '/',
      { token: mine, impersonation: JSON.stringify(session('theirs')) },
      { type: 'impersonate', session: session('theirs') },
    ],
    [
      'lets a customer who acts as a location be',
      '/',
      { token: mine, impersonation: JSON.stringify(session('theirs')), hasAdmin: true },
      { type: 'enter', session: mine },
    ],
    [
      'drops an old impersonation',
      '/',
      { token: mine, impersonation: JSON.stringify(old('theirs')) },
      { type: 'dropImpersonation' },
    ],
    [
      'drops an unreadable impersonation',
      '/',
      { token: mine, impersonation: 'x' },
      { type: 'dropImpersonation' },
    ],
  ])('%s', (...given) => {
    expect(decide(given)).toMatchObject(given[3]);
  });

  it('keeps no destination that would lead elsewhere', () => {
    const action = decide(['', '//evil.example/?plan_id=1', {}, {}]);
    expect(action).not.toHaveProperty('returnTo');
  });
});
