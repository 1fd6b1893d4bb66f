import { createElement, type ComponentType, type ReactNode } from 'react';
import type { User } from '../core/auth/authTypes';
import { readImpersonation } from '../core/auth/impersonation';
import { isGranted, selectHasPermission, selectMayCreate } from '../core/auth/permissions';
import { ROUTES } from '../core/pages/routes';
import { Page404 } from '../kit/pageParts/Page404';
import type { ResellerClient } from '../core/users/userTypes';
import type { PageProps } from '../kit/pageParts/pageProps';
import { loadedPage, type PageName } from './pageModules';

export type AppRoute = {
  /** Several URLs may lead to the same page. */
  path: string | string[];
  element: ReactNode;
  /** Search engines may index the page. Without a signed-in user, the application has only such routes. */
  public?: boolean;
  /** Used if there is no translation for `i18nTitleKey`. */
  title: string;
  /** Text key in the `titles` namespace. */
  i18nTitleKey: string;
  /** Text key in the `meta` namespace. */
  metaDescriptionKey: string;
  children?: AppRoute[];
};

/** Each page component is created only once. Otherwise pages would remount when the routes are built again. */
const loadedPages = new Map<PageName, ComponentType<PageProps>>();

function getPage(name: PageName) {
  const Page = loadedPages.get(name) ?? loadedPage(name);
  loadedPages.set(name, Page);
  return Page;
}

type Situation = {
  user: Pick<User, 'role' | 'isBrandAdmin' | 'permissions'> | null;
  container: PageProps['container'];
  isOffline: boolean;
  impersonableUsers: readonly ResellerClient[];
  isAdminImpersonating?: boolean;
};

/** The routes for this user. Their order matters for titles: the first match counts. */
export function buildAppRoutes({
  user,
  container,
  isOffline,
  impersonableUsers,
  isAdminImpersonating = readImpersonation().isAdminImpersonating,
}: Situation): AppRoute[] {
  const isAdmin = Boolean(user?.isBrandAdmin);
  const hasCustomers = impersonableUsers.length > 0;
  const isReseller = hasCustomers && !isAdminImpersonating;
  const canCreate = selectMayCreate({ auth: { user } });
  const canSearch = selectHasPermission({ auth: { user } }, 'track:search');

  const show = (name: PageName) => createElement(getPage(name), { container });
  const showIf = (isAllowed: boolean, name: PageName) => (isAllowed ? show(name) : <Page404 />);
  const route = (
    path: AppRoute['path'],
    element: ReactNode,
    title: string,
    i18nTitleKey: string,
    metaDescriptionKey = i18nTitleKey,
    more: Pick<AppRoute, 'public' | 'children'> = {},
  ): AppRoute => ({ path, element, title, i18nTitleKey, metaDescriptionKey, ...more });
  const open = { public: true };

  const chooseHome = (): [PageName, string, string] => {
    if (isReseller) return ['UserManagementPage', 'User management', 'user_management'];
    if (isAdmin) return ['ConsolePage', 'Console', 'dashboard'];
    return ['HomePage', 'Home', 'home'];
  };
  const [home, homeTitle, homeKey] = chooseHome();

  const searchResults = [
    route('playlists', show('SearchPlaylistPage'), 'Search playlists', 'search_playlists'),
    route('stations', show('SearchStationsPage'), 'Search stations', 'search_stations'),
    route('tracks', show('SearchSongsPage'), 'Search tracks', 'search_tracks'),
    route('schedules', createElement(getPage('SearchSchedulesPage')), 'Search schedules', 'search', 'browse'),
    route(
      'categories',
      createElement(getPage('SearchCategoriesPage')),
      'Search categories',
      'search',
      'browse',
    ),
    route('', show('SearchPage'), 'Search', 'search', 'browse'),
  ];
  const canSeeStations = isAdmin || isGranted(user, 'premade-station:view');
  const canSeePlaylists = isAdmin || isGranted(user, 'premade-playlist:view');

  const routes = [
    route('', show(isOffline ? 'HomePage' : home), homeTitle, homeKey, homeKey, open),
    route('welcome', show(isAdmin ? 'ConsolePage' : 'HomePage'), 'Welcome', 'welcome', 'welcome', open),
    route(ROUTES.CONSOLE, showIf(isAdmin, 'ConsolePage'), 'Console', 'dashboard', 'console'),
    route(ROUTES.CREATE, showIf(canCreate, 'CreatePage'), 'Create', 'create'),
    route([ROUTES.LOCATIONS, ROUTES.USERS_LOCATIONS], show('LocationPage'), 'Locations', 'locations'),
    route(
      [ROUTES.CREATE_LOCATION, ROUTES.CREATE_USER],
      showIf(isAdmin, 'LocationFormPage'),
      'Create location',
      'create_location',
    ),
    route(
      [ROUTES.EDIT_LOCATION, ROUTES.EDIT_USER],
      showIf(isAdmin, 'LocationFormPage'),
      'Edit location',
      'edit_location',
      'create_location',
    ),
    route(ROUTES.COLLECTION_TRACKS, show('LikedSongsPage'), 'Liked songs', 'liked_songs'),
    route(ROUTES.COLLECTION_BANNED, show('BannedSongsPage'), 'Banned songs', 'banned_songs'),
    route(ROUTES.BRAND_LIBRARY, show('HomePage'), 'Library', 'library', 'brand_library'),
    route(ROUTES.MY_LIBRARY, show('LibraryPage'), 'My Library', 'my_library'),
    route(ROUTES.GUIDE, show('GuidePage'), 'Getting started', 'guide'),
    route(ROUTES.PRICING, show('PricingPage'), 'Pricing', 'public_pricing', 'pricing'),
    route(
      [ROUTES.PLAYBACK_HISTORY, ROUTES.USERS_HISTORY],
      show('LocationPlaybackHistoryPage'),
      'Playback history',
      'playback_history',
    ),
    route(ROUTES.ALERTS, showIf(isAdmin, 'AlertsPage'), 'Alerts', 'alerts'),
    route(
      ROUTES.USER_MANAGEMENT,
      showIf(hasCustomers, 'UserManagementPage'),
      'User management',
      'user_management',
    ),
    route([ROUTES.ZONE, ROUTES.DEVICE], show('ZonePage'), 'Zones', 'zones', 'zone'),
    route(ROUTES.PLAYLIST, show('PlaylistView'), 'Playlist', 'playlist', 'playlist', open),
    route(ROUTES.STATION, show('StationPage'), 'Station', 'station'),
    route(ROUTES.EDIT_STATION, show('EditStationPage'), 'Edit station', 'edit_station'),
    route(
      ROUTES.PREMADE_STATION,
      showIf(canSeeStations, 'PremadeStationPage'),
      'Premade stations',
      'premade_stations',
      'premade_station',
    ),
    route(
      ROUTES.PREMADE_PLAYLIST,
      showIf(canSeePlaylists, 'PremadePlaylistPage'),
      'Premade playlists',
      'premade_playlists',
      'premade_playlist',
    ),
    route(ROUTES.USER_PROFILE, show('AccountPage'), 'Profile', 'profile', 'account'),
    route(ROUTES.SCHEDULE, show('SchedulePage'), 'Schedule', 'schedule', 'schedule', open),
    route(ROUTES.GENRE, showIf(canSearch, 'GenrePage'), 'Genres', 'genres', 'genre', open),
    route(ROUTES.MOOD, showIf(canSearch, 'MoodPage'), 'Moods', 'moods', 'mood', open),
    route(
      ROUTES.BUSINESS_TYPE,
      showIf(canSearch, 'BusinessTypePage'),
      'Business type',
      'business_type',
      'business_type',
      open,
    ),
    route(ROUTES.SEARCH, showIf(canSearch, 'BrowsePage'), 'Browse', 'browse', 'browse', open),
    route(
      ROUTES.RECENT_SEARCHES,
      createElement(getPage('RecentlySearchedPage')),
      'Recent searches',
      'recent_searches',
    ),
    route(ROUTES.SEARCH_RESULTS, showIf(canSearch, 'SearchContainer'), 'Search', 'search', 'browse', {
      ...open,
      children: searchResults,
    }),
    route(ROUTES.PERMISSIONS, showIf(isAdmin, 'PermissionsPage'), 'Permissions', 'permissions'),
    route('*', <Page404 />, 'Not found', 'not_found'),
  ];
  return user ? routes : routes.filter(entry => entry.public);
}

/** Pages on which brand admins have no player, unless they are offline. On all others, it covers the lower edge. */
export const ADMIN_PLAYER_EXCLUDED_ROUTES = [
  ROUTES.PRICING,
  ROUTES.ZONE,
  ROUTES.CREATE,
  ROUTES.CONSOLE,
  ROUTES.HOME,
  ROUTES.LOCATIONS,
  ROUTES.NOT_FOUND,
  ROUTES.PERMISSIONS,
  ROUTES.USER_PROFILE,
  ROUTES.CREATE_LOCATION,
  ROUTES.EDIT_LOCATION,
  ROUTES.ALERTS,
  ROUTES.USER_MANAGEMENT,
  ROUTES.DEVICE,
  ROUTES.CREATE_USER,
  ROUTES.EDIT_USER,
  ROUTES.USERS_LOCATIONS,
];
