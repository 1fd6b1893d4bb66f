import { isValidElement } from 'react';
import { expect, it, vi } from 'vitest';
import type { User } from '../core/auth/authTypes';
import { buildAppRoutes } from './appRoutes';

// Replaces the pages by their names.
vi.mock('./pageModules', () => ({
  loadedPage: (displayName: string) => Object.assign(() => null, { displayName }),
}));

type Options = { customers?: number; isOffline?: boolean; isAdminImpersonating?: boolean };

/** Returns a function that tells the page for a path: `null` for "not found", `undefined` if there is no route. */
function pagesFor(user: Partial<User> | null, { customers = 0, ...rest }: Options = {}) {
  const routes = buildAppRoutes({
    user: user && { role: 'location', ...user },
    container: undefined,
    isOffline: false,
    isAdminImpersonating: false,
    impersonableUsers: Array.from({ length: customers }, () => ({ email: '' })),
    ...rest,
  });
  return (path: string) => {
    const route = routes.find(each => [each.path].flat().includes(path));
    if (!isValidElement(route?.element)) return undefined;
    const { type } = route.element;
    return typeof type === 'function' && 'displayName' in type ? type.displayName : null;
  };
}

const brandAdmin = { role: 'brand-admin', isBrandAdmin: true } as const;

it.each([
  { who: 'location', user: {}, home: 'HomePage' },
  { who: 'brand admin', user: brandAdmin, home: 'ConsolePage' },
  { who: 'brand admin offline', user: brandAdmin, options: { isOffline: true }, home: 'HomePage' },
  { who: 'reseller', user: brandAdmin, options: { customers: 2 }, home: 'UserManagementPage' },
  {
    who: 'super admin who impersonates a reseller',
    user: brandAdmin,
    options: { customers: 2, isAdminImpersonating: true },
    home: 'ConsolePage',
  },
])('opens $home for a $who', ({ user, options, home }) => {
  expect(pagesFor(user, options)('')).toBe(home);
});

it('shows location admins only the pages that they have permission for', () => {
  const role = 'location-admin';
  const without = pagesFor({ role, permissions: ['track:like'] });
  const withRights = pagesFor({
    role,
    permissions: ['schedule:create', 'track:search', 'premade-station:view'],
  });
  for (const [path, page] of [
    ['/create', 'CreatePage'],
    ['/search', 'BrowsePage'],
    ['/search/:search', 'SearchContainer'],
    ['/genre/:genreId', 'GenrePage'],
    ['/premade-station/:stationId', 'PremadeStationPage'],
  ] as const) {
    expect(without(path), path).toBeNull();
    expect(withRights(path), path).toBe(page);
  }
  expect(withRights('/premade-playlist/:playlistId')).toBeNull();
  expect(withRights('/alerts')).toBeNull();
});

it('has only the public pages for signed-out users', () => {
  const page = pagesFor(null);
  expect(page('/search')).toBe('BrowsePage');
  expect(page('/account')).toBeUndefined();
  expect(page('*')).toBeUndefined();
});
