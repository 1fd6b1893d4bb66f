// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import {
  getSignInFormOrigin,
  getSignInFormUrl,
  readSignInMessage,
  resolveRedirectId,
  validateSsoAuthorize,
} from './signInForm';

/**
 * Taken from the configuration, so the tests hold for any valid setting. The fallback only
 * satisfies the type: without a valid setting the reader refuses every origin, and the rows that
 * expect a message fail.
 */
const origin = getSignInFormOrigin() ?? '';
const session = {
  token: 't',
  refreshToken: 'r',
  expiresAt: 'soon',
  refreshTokenExpiresAt: 'later',
  redirectId: 'mine',
};

// The id is added to each content below. `toString` checks that a route is compared with the known
// names and not looked up in an object, where an inherited key would be found. Messages of an
// unknown type count as a session if they have a token, so `something-new` and the empty token
// both give null.
it.each([
  [
    { type: 'account-layout', layout: 'onboarding' },
    { type: 'layout', isOnboarding: true },
  ],
  [
    { type: 'account-layout', layout: 'forms' },
    { type: 'layout', isOnboarding: false },
  ],
  [
    { type: 'account-navigate', route: 'signup' },
    { type: 'navigate', form: '' },
  ],
  [{ type: 'account-navigate', route: 'toString' }, null],
  [
    { type: 'sso-authorize', url: 'https://id.example/a' },
    { type: 'authorize', url: 'https://id.example/a' },
  ],
  [{ type: 'sso-authorize', url: 'javascript:alert(1)' }, null],
  [
    { token: 't', more: 1 },
    { type: 'signedIn', session: { token: 't', more: 1, redirectId: 'mine' } },
  ],
  [{ type: 'something-new' }, null],
  [{ token: '' }, null],
])('reads the message %o', (content, message) => {
  const data = JSON.stringify({ ...content, redirectId: 'mine' });
  expect(readSignInMessage({ data, origin }, 'mine')).toEqual(message);
  // The same data must be refused as soon as either the origin or the id is wrong.
  expect(readSignInMessage({ data, origin: 'https://evil.example' }, 'mine')).toBeNull();
  expect(readSignInMessage({ data, origin }, 'other')).toBeNull();
});

// Plain http is accepted for the loopback address, but not for another host. A relative path and a
// value that isn't a string are refused as well.
it.each([
  ['http://127.0.0.1:4300/auth', true],
  ['http://id.example/auth', false],
  ['/auth', false],
  [undefined, false],
])('allows single sign-on at %s: %s', (url, isAllowed) => {
  expect(validateSsoAuthorize(url) !== null).toBe(isAllowed);
});

// `resolveRedirectId` writes the id to both storages. If one of them kept it, the next test would
// not start without an id.
afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

/**
 * The reverse of the decoding in `signInForm`: base64 with `-` and `_` for `+` and `/`, and
 * without padding. `btoa` throws on characters above U+00FF, so keep the values plain ASCII.
 */
const toFragment = (value: object) =>
  `#account-auth=${btoa(JSON.stringify(value)).replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '')}`;

it('accepts the session of a single sign-on only if this page has requested it', () => {
  const asked = resolveRedirectId('');
  expect(asked.redirectId).toMatch(/^[a-z][a-z0-9]+$/);
  // The second call must find the stored id instead of creating another.
  expect(resolveRedirectId('')).toEqual(asked);
  const answer = { ...session, redirectId: asked.redirectId };
  // `role` is missing in the result because only the five known fields are copied from the
  // fragment.
  expect(resolveRedirectId(toFragment({ ...answer, role: 'dropped' }))).toEqual({
    redirectId: asked.redirectId,
    session: answer,
    isOurs: true,
  });
  // The id `mine` is not the stored one. The session is still returned, but `isOurs` is false, and
  // the stored id is kept.
  expect(resolveRedirectId(toFragment(session))).toMatchObject({
    redirectId: asked.redirectId,
    isOurs: false,
  });
  // `%%%` is not base64, so `atob` throws, which must end as null and not as an error.
  expect(resolveRedirectId('#account-auth=%%%').session).toBeNull();
});

it.each([
  { host: {}, source: 'news', medium: 'Firefox' },
  { host: { IN_DESKTOP_ENV: true, IS_WINDOWS: true }, source: 'windows', medium: 'app' },
  { host: { IN_DESKTOP_ENV: true, IS_MAS: true }, source: 'mac', medium: 'app', device: 'mac' },
  { host: { IN_DESKTOP_ENV: true }, source: 'desktop', medium: 'app' },
])('sends the campaign source "$source" to the sign-in form', ({ host, source, medium, device }) => {
  for (const [flag, value] of Object.entries(host)) vi.stubGlobal(flag, value);
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Mozilla/5.0 Gecko/20100101 Firefox/140.0');
  const query = new URLSearchParams('utm_source=news&utm_term=&plan_id=p1');
  const url = new URL(getSignInFormUrl({ form: '', redirectId: 'id', language: 'en', query }));
  expect(url.pathname).toBe('/');
  expect(url.searchParams.get('device') ?? undefined).toBe(device);
  // `utm_term` is empty and `plan_id` is no campaign parameter, so neither may reach the form.
  expect([...url.searchParams.keys()].filter(name => /utm|plan/.test(name))).toEqual([
    'utm_source',
    'utm_medium',
  ]);
  expect([url.searchParams.get('utm_source'), url.searchParams.get('utm_medium')]).toEqual([source, medium]);
});
