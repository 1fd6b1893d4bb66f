// @vitest-environment happy-dom
import { afterAll, afterEach, expect, it, vi } from 'vitest';
import { pageHistory } from '../core/pages/pageHistory';
import { apiClient } from '../core/service/apiClient';
import { startSession } from '../core/service/session';
import { registerPlayer } from '../core/store/playerPort';
import { createTestStore, noAnswer, refuse } from '../core/store/testStore';
import { askToSwitchAccount } from './askToSwitchAccount';
import { frame } from './modules';
import { pages } from './pageModules';
import { startSessionGate } from './sessionGate';
import { readSsoFragment } from './ssoSession';

vi.mock('./askToSwitchAccount');
afterEach(() => {
  vi.useRealTimers();
  localStorage.clear();
});
// The gate loads both chunks without waiting for them. They have to arrive before this file ends.
afterAll(() => Promise.all([frame(), pages.HomePage()]), 60_000);

const theirs = { token: 'theirs', refreshToken: 'r', expiresAt: Date.now() + 9e6 };
const readToken = () => JSON.parse(localStorage.getItem('token') ?? '').token;

/** Opens a link to another account while a session is stored. */
function followLink(answerToStored: unknown, renewal: object = refuse(401), failures: Response[] = []) {
  const users = new Map([
    ['Bearer stored', answerToStored],
    ['Bearer theirs', { _id: 'them', email: 'them@', role: 'location' }],
    ['Bearer own', { _id: 'me', email: 'me@', role: 'location' }],
  ]);
  const page = createTestStore({
    answers: {
      'GET /user/me': ({ headers }) => failures.shift() ?? users.get(headers.get('authorization') ?? ''),
      'GET /zones/z1': refuse(401),
      'POST /v1/token': renewal,
    },
  });
  localStorage.setItem('token', JSON.stringify({ ...theirs, token: 'stored' }));
  startSession('stored');
  const link = `/impersonate/${encodeURIComponent(JSON.stringify(theirs))}`;
  history.replaceState(null, '', `${link}?redirect=/alerts`);
  dispatchEvent(new PopStateEvent('popstate'));
  // Otherwise the session gate of this test would react to the next test's link, too.
  vi.spyOn(pageHistory, 'subscribe').mockReturnValue(() => {});
  startSessionGate(page.store);
  return page;
}

it.each([
  { when: 'at once', failures: [] },
  { when: 'after an error', failures: [refuse(503)] },
])('uses the session of a link if the service refuses the stored one $when', async ({ failures }) => {
  const { store } = followLink(refuse(401), refuse(401), failures);
  // The page already renders persisted data, and sends requests with the stored session.
  apiClient.get('/zones/z1').catch(() => {});
  await vi.waitFor(() => expect(store.getState().auth.user).toMatchObject({ _id: 'them' }));
  expect(location.pathname).toBe('/alerts');
  expect(readToken()).toBe('theirs');
});

it.each([
  { what: 'does not return its user', stored: new Response(null, { status: 204 }) },
  { what: 'cannot refresh it at the moment', stored: refuse(401), renewal: refuse(503) },
])('keeps the stored session in spite of a link if the service $what', async ({ stored, renewal }) => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  followLink(stored, renewal);
  const told = 'The session of a link could not be taken up:';
  await vi.waitFor(() => expect(log).toHaveBeenCalledWith(told, expect.anything()));
  expect(readToken()).toBe('stored');
});

it('asks before a link replaces the own session of a user whose impersonation has expired', async () => {
  localStorage.setItem('admin_token', JSON.stringify({ ...theirs, token: 'own' }));
  localStorage.setItem('impersonation_token', JSON.stringify({ ...theirs, token: 'stored' }));
  const { store } = followLink(refuse(401));
  await vi.waitFor(() => expect(askToSwitchAccount).toHaveBeenCalledWith('me@', 'them@', expect.anything()));
  // Behind the dialog, the page shows the user's own account.
  await vi.waitFor(() => expect(store.getState().auth.user).toMatchObject({ _id: 'me' }));
  expect(Object.keys(localStorage)).toEqual(['token']);
});

it('loads the own account behind the dialog, also after a token refresh', async () => {
  const { store } = followLink(refuse(401), { ...theirs, token: 'own' });
  await vi.waitFor(() => expect(store.getState().auth.user).toMatchObject({ _id: 'me' }));
});

it('retries the user after network errors', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const answers = { 'GET /user/me': noAnswer };
  const { store, sentTo } = createTestStore({ answers });
  localStorage.setItem('token', JSON.stringify({ token: 'test-token' }));
  startSessionGate(store);
  const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
  await pass(40);
  // Three attempts, each with one retry.
  expect(sentTo('GET /user/me')).toHaveLength(6);
  Object.assign(answers, { 'GET /user/me': { _id: 'u', email: '', role: 'location' } });
  await pass(60);
  expect(sentTo('GET /user/me')).toHaveLength(7);
  expect(store.getState().auth.user).toMatchObject({ _id: 'u' });
});

it("uses the user's own crossfade after an offline start", () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const setCrossfadeDuration = vi.fn();
  registerPlayer({ initializePlayerFromZone: vi.fn(), clearTrack: vi.fn(), setCrossfadeDuration });
  const user = { _id: 'u', email: '', role: 'location', crossFadeDuration: 0 } as const;
  const { store } = createTestStore({ answers: { 'GET /user/me': noAnswer }, state: { auth: { user } } });
  localStorage.setItem('token', JSON.stringify({ token: 'test-token' }));
  startSessionGate(store);
  expect(setCrossfadeDuration).toHaveBeenCalledWith(0);
});

it('keeps the session after a single server error', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const served = [refuse(503), { _id: 'u', email: '', role: 'location' }];
  const { store } = createTestStore({ answers: { 'GET /user/me': () => served.shift() } });
  localStorage.setItem('token', JSON.stringify({ token: 'test-token' }));
  startSessionGate(store);
  const wasWaiting: boolean[] = [];
  store.subscribe(() => wasWaiting.push(store.getState().auth.requesting));
  await vi.advanceTimersByTimeAsync(2_000);
  expect(store.getState().auth.user).toMatchObject({ _id: 'u' });
  expect(wasWaiting.lastIndexOf(true)).toBe(wasWaiting.indexOf(false) - 1);
});

it('removes a session in the fragment from the URL before anything else', () => {
  const { store } = createTestStore();
  history.replaceState(null, '', '/login?plan_id=1#account-auth=secret');
  dispatchEvent(new PopStateEvent('popstate'));
  startSessionGate(store);
  expect(location.href).toMatch(/\/login\?plan_id=1$/);
  expect(readSsoFragment()).toBe('#account-auth=secret');
});
