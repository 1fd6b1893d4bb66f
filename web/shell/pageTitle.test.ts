import { expect, it } from 'vitest';
import { findPageTitle, type TitledRoute } from './pageTitle';

const ROUTES: TitledRoute[] = [
  { path: '', i18nTitleKey: 'home', public: true },
  { path: ['/locations', '/users'], i18nTitleKey: 'locations' },
  { path: ['/locations/new', '/users/new'], i18nTitleKey: 'create_location' },
  { path: '/zone/:zoneId', i18nTitleKey: 'zones' },
  { path: '/station/:stationId', i18nTitleKey: 'station', public: true },
  { path: '/station/:stationId/edit', i18nTitleKey: 'edit_station' },
  {
    path: '/search/:search',
    i18nTitleKey: 'search',
    metaDescriptionKey: 'browse',
    public: true,
    children: [
      { path: 'tracks', i18nTitleKey: 'search_tracks' },
      { path: '', i18nTitleKey: 'search', metaDescriptionKey: 'browse' },
    ],
  },
  { path: '*' },
];

it.each([
  ['/login', 'login', 'login', true],
  ['/sso/velmira', 'login', 'login', true],
  ['/pricing', 'public_pricing', 'public_pricing', true],
  ['/', 'home', 'home', true],
  ['/users/new', 'create_location', 'create_location', false],
  ['/zone/z1', 'zones', 'zone', false],
  ['/station/s1', 'station', 'station', true],
  ['/station/s1/edit', 'edit_station', 'edit_station', false],
  ['/search/jazz', 'search', 'browse', false],
  ['/search/jazz/tracks', 'search_tracks', 'search_tracks', false],
  ['/search/jazz/other', 'search', 'browse', true],
  ['/nope', 'not_found', 'not_found', false],
])('%s is titled "%s" and described by "%s"', (path, titleKey, metaKey, isIndexable) => {
  expect(findPageTitle(path, ROUTES)).toMatchObject({ titleKey, metaKey, isIndexable });
});

it('returns no title for other pages without their routes', () => {
  expect(findPageTitle('/signin')).toBeNull();
});
