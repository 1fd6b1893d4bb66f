// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { mediaToRoute } from '../mediaKinds';
import {
  getCurrentPath,
  getRedirectFromQuery,
  historyPath,
  isPublicRoute,
  locationsPath,
  navigateTo,
  sanitizeRedirectPath,
  zonePath,
} from './routes';

beforeEach(() => history.replaceState(null, '', '/'));

describe('the current path', () => {
  it.each([
    { build: 'web', address: '/playlist/p1/?tab=a#/other', path: '/playlist/p1' },
    { build: 'web', address: '/', path: '/' },
    { build: 'desktop', address: '/index.html#/playlist/p1?tab=a', path: '/playlist/p1' },
    { build: 'desktop', address: '/index.html', path: '/' },
  ])('is $path at $address ($build)', ({ build, address, path }) => {
    vi.stubGlobal('IN_DESKTOP_ENV', build === 'desktop');
    history.replaceState(null, '', address);
    expect(getCurrentPath()).toBe(path);
  });
});

it.each([
  { path: '/pricing/', isPublic: true },
  { path: '/plans', isPublic: true },
  { path: '/sso/acme/', isPublic: true },
  { path: '/sso/', isPublic: false },
  { path: '/sso/acme/team', isPublic: false },
  { path: '/account', isPublic: false },
])('$path is public: $isPublic', ({ path, isPublic }) => {
  expect(isPublicRoute(path)).toBe(isPublic);
});

describe('a redirect', () => {
  it.each([
    { value: ' /playlist/p1?a=b ', path: '/playlist/p1?a=b' },
    { value: '%2Fplaylist%2Fp1', path: '/playlist/p1' },
    { value: 'playlist', path: null },
    { value: '//host', path: null },
    { value: '/%2Fhost', path: null },
    { value: '/%09/host', path: null },
    { value: '/%0A/host', path: null },
    { value: '/%7F', path: null },
    { value: '/a?to=https://host', path: null },
    { value: '/%5Chost', path: null },
    { value: '/Impersonate/x', path: null },
    { value: '/%E0%A4%A', path: null },
    { value: '', path: null },
  ])('to "$value" leads to $path', ({ value, path }) => {
    expect(sanitizeRedirectPath(value)).toBe(path);
  });

  it('uses the second parameter if the first is unsafe', () => {
    expect(getRedirectFromQuery(new URLSearchParams('redirect=//host&redirect_url=/alerts'))).toBe('/alerts');
  });
});

it.each([
  { build: 'web', address: '/login' },
  { build: 'desktop', address: '#/login' },
])('navigates to $address in the $build build', ({ build, address }) => {
  const page = { assign: vi.fn(), replace: vi.fn() };
  vi.stubGlobal('IN_DESKTOP_ENV', build === 'desktop');
  vi.stubGlobal('location', page);
  navigateTo('/login');
  navigateTo('/login', { replace: true });
  expect([page.assign.mock.calls, page.replace.mock.calls]).toEqual([[[address]], [[address]]]);
});

it('returns the page of the playing media, and encodes their id', () => {
  expect(mediaToRoute({ type: 'premadePlaylist', id: 'p1' })).toBe('/premade-playlist/p1');
  expect(mediaToRoute({ type: 'playlist', id: 'liked-tracks' })).toBe('/collection/liked-tracks');
  expect(mediaToRoute({ type: 'station', id: 'a/b$&' })).toBe('/station/a%2Fb%24%26');
  expect([
    mediaToRoute({ type: 'station' }),
    mediaToRoute({ type: 'track', id: '1' }),
    mediaToRoute(null),
  ]).toEqual([null, null, null]);
});

it('paths contain the words that the account uses', () => {
  const words = { zone: 'device', location: 'user' } as const;
  expect([locationsPath(words), historyPath(words, 'z1'), zonePath(words, 'z1')]).toEqual([
    '/users',
    '/users/history?zoneId=z1',
    '/device/z1',
  ]);
  expect([locationsPath(null), historyPath({}), zonePath(undefined, 'z1')]).toEqual([
    '/locations',
    '/locations/history',
    '/zone/z1',
  ]);
});
