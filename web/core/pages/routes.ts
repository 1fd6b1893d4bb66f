import { isDesktopApp } from '../config';

export const ROUTES = {
  HOME: '/',
  COLLECTION_TRACKS: '/collection/liked-tracks',
  COLLECTION_BANNED: '/collection/banned-tracks',
  PLAYLIST: '/playlist/:playlistId',
  STATION: '/station/:stationId',
  PREMADE_STATION: '/premade-station/:stationId',
  PREMADE_PLAYLIST: '/premade-playlist/:playlistId',
  CONSOLE: '/console',
  SCHEDULE: '/schedule/:scheduleId',
  USER_PROFILE: '/account',
  ZONE: '/zone/:zoneId',
  DEVICE: '/device/:zoneId',
  GENRE: '/genre/:genreId',
  MOOD: '/mood/:moodId',
  BUSINESS_TYPE: '/business/:businessId',
  SEARCH: '/search',
  CREATE: '/create',
  LOCATIONS: '/locations',
  USERS_LOCATIONS: '/users',
  CREATE_LOCATION: '/locations/new',
  CREATE_USER: '/users/new',
  EDIT_LOCATION: '/locations/:locationId/edit',
  EDIT_USER: '/users/:locationId/edit',
  EDIT_STATION: '/station/:stationId/edit',
  SEARCH_RESULTS: '/search/:search',
  SEARCH_PLAYLISTS: '/search/:search/playlists',
  SEARCH_STATIONS: '/search/:search/stations',
  SEARCH_TRACKS: '/search/:search/tracks',
  SEARCH_SCHEDULES: '/search/:search/schedules',
  SEARCH_CATEGORIES: '/search/:search/categories',
  NOT_FOUND: '/404',
  PRICING: '/plans',
  RECENT_SEARCHES: '/recent-searches',
  PLAYBACK_HISTORY: '/locations/history',
  USERS_HISTORY: '/users/history',
  PERMISSIONS: '/permissions',
  BRAND_LIBRARY: '/brand-library',
  MY_LIBRARY: '/my-library',
  ALERTS: '/alerts',
  USER_MANAGEMENT: '/user-management',
  LOGIN: '/login',
  SIGNIN: '/signin',
  SIGNUP: '/signup',
  SSO: '/sso/:slug',
  PUBLIC_PRICING: '/pricing',
  GET_APP: '/get-app',
  GUIDE: '/guide',
  MINI_PLAYER: '/mini-player',
} as const;

/** The page of one item: `pathTo(ROUTES.PLAYLIST, id)`. */
export const pathTo = (route: string, value: string) =>
  route.replace(/:\w+/, () => encodeURIComponent(value));

/** Liked and banned tracks are listed as playlists, but have pages of their own. */
const MARKED_TRACKS_PAGES: Partial<Record<string, string>> = {
  'liked-tracks': ROUTES.COLLECTION_TRACKS,
  'banned-tracks': ROUTES.COLLECTION_BANNED,
};

export const isMarkedTracks = (playlistId: string) => playlistId in MARKED_TRACKS_PAGES;

export const playlistPath = (id: string) => MARKED_TRACKS_PAGES[id] ?? pathTo(ROUTES.PLAYLIST, id);

// An account may call its locations "users" and its zones "devices". Both kinds of URLs show the same pages.
type Words = { location?: string; zone?: string } | null | undefined;

const saysUsers = (words: Words) => words?.location?.toLowerCase() === 'user';

export const locationsPath = (words: Words) => (saysUsers(words) ? ROUTES.USERS_LOCATIONS : ROUTES.LOCATIONS);

export const newLocationPath = (words: Words) =>
  saysUsers(words) ? ROUTES.CREATE_USER : ROUTES.CREATE_LOCATION;

export const editLocationPath = (words: Words, locationId: string) =>
  pathTo(saysUsers(words) ? ROUTES.EDIT_USER : ROUTES.EDIT_LOCATION, locationId);

export function historyPath(words: Words, zoneId?: string): string {
  const path = saysUsers(words) ? ROUTES.USERS_HISTORY : ROUTES.PLAYBACK_HISTORY;
  return zoneId ? `${path}?zoneId=${encodeURIComponent(zoneId)}` : path;
}

export const zonePath = (words: Words, zoneId: string) =>
  pathTo(words?.zone?.toLowerCase() === 'device' ? ROUTES.DEVICE : ROUTES.ZONE, zoneId);

/** Pages that need no sign-in, in addition to single sign-on paths. */
export const PUBLIC_ROUTES: readonly string[] = [
  ROUTES.LOGIN,
  ROUTES.SIGNIN,
  ROUTES.SIGNUP,
  ROUTES.PUBLIC_PRICING,
  ROUTES.GET_APP,
  ROUTES.PRICING,
];

/** Key in session storage: the page to open after an impersonation link. */
export const REDIRECT_AFTER_IMPERSONATE_KEY = 'redirectAfterImpersonate';

export const stripTrailingSlash = (path: string) => (path.length > 1 ? path.replace(/\/$/, '') : path);

export const isSsoPath = (path: string) => /^\/sso\/[^/]+$/.test(stripTrailingSlash(path));

const FORMS: readonly string[] = [ROUTES.LOGIN, ROUTES.SIGNIN, ROUTES.SIGNUP];

export const isSignInPath = (path: string) => FORMS.includes(stripTrailingSlash(path)) || isSsoPath(path);

/** In the desktop app the page's path is in the hash of the URL. */
export function getCurrentPath(): string {
  const path = isDesktopApp() ? location.hash.replace(/^#/, '').replace(/\?.*$/s, '') : location.pathname;
  return stripTrailingSlash(path) || '/';
}

/** The desktop app's mini player is a second window, with its own store. */
export const isMiniPlayerWindow = () => isDesktopApp() && getCurrentPath() === ROUTES.MINI_PLAYER;

export function isPublicRoute(path = getCurrentPath()): boolean {
  return PUBLIC_ROUTES.includes(stripTrailingSlash(path)) || isSsoPath(path);
}

/** Returns the path if it leads to a page of this application, else null: anybody may have written the URL. */
export function sanitizeRedirectPath(value: string | null | undefined): string | null {
  if (!value) return null;
  let path: string;
  try {
    path = decodeURIComponent(value.trim());
  } catch {
    return null;
  }
  const leavesPage = !path.startsWith('/') || path.startsWith('//') || /:\/\/|\\/.test(path);
  // Browsers drop tabs and line breaks: "/<tab>/host" would open another host.
  const hasControlCharacter = [...path].some(character => character < ' ' || character === '\u007f');
  return leavesPage || hasControlCharacter || /impersonate/i.test(path) ? null : path;
}

export const getRedirectFromQuery = (query: URLSearchParams) =>
  sanitizeRedirectPath(query.get('redirect')) ?? sanitizeRedirectPath(query.get('redirect_url'));

/** Reloads the page on the web. In the desktop app only the hash changes, and the router follows. */
export function navigateTo(path: string, { replace = false } = {}): void {
  const address = isDesktopApp() ? `#${path}` : path;
  if (replace) location.replace(address);
  else location.assign(address);
}
