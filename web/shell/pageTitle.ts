import { isSsoPath } from '../core/pages/routes';

/** The fields of a route that titles need. */
export type TitledRoute = {
  path?: string | string[];
  title?: string;
  i18nTitleKey?: string;
  metaDescriptionKey?: string;
  /** Search engines may index the page. */
  public?: boolean;
  /** Child routes. Their paths are relative to this route; an empty path is this route itself. */
  children?: TitledRoute[];
};

type PageTitle = { titleKey: string; metaKey: string; fallback?: string; isIndexable: boolean };

const PUBLIC_PAGE_KEYS = new Map([
  ['/login', 'login'],
  ['/signup', 'signup'],
  ['/get-app', 'get_app'],
  ['/pricing', 'public_pricing'],
]);

/** Pages whose description has another key than their title. */
const META_KEY_ALIASES = new Map([
  ['dashboard', 'console'],
  ['library', 'brand_library'],
  ['zones', 'zone'],
  ['genres', 'genre'],
  ['moods', 'mood'],
  ['premade_stations', 'premade_station'],
  ['premade_playlists', 'premade_playlist'],
]);

/** Returns null if the path is not public and there are no routes: then `AppRoutes` sets the title. */
export function findPageTitle(path: string, routes?: readonly TitledRoute[]): PageTitle | null {
  const publicKey = isSsoPath(path) ? 'login' : PUBLIC_PAGE_KEYS.get(path);
  if (publicKey) return { titleKey: publicKey, metaKey: publicKey, isIndexable: true };
  if (!routes) return null;
  const route = findRoute(path, routes);
  const metaKey = route?.metaDescriptionKey ?? route?.i18nTitleKey ?? 'not_found';
  return {
    titleKey: route?.i18nTitleKey ?? 'not_found',
    metaKey: META_KEY_ALIASES.get(metaKey) ?? metaKey,
    fallback: route?.title,
    isIndexable: Boolean(route?.public),
  };
}

const toSegments = (path: string) => path.split('/').filter(Boolean);

const isMatch = (pattern: string[], path: string[]) =>
  pattern.length === path.length &&
  pattern.every((part, index) => part.startsWith(':') || part === path[index]);

/** The first matching route that has a title or a description. */
function findRoute(path: string, routes: readonly TitledRoute[]): TitledRoute | undefined {
  const segments = toSegments(path);
  for (const route of routes) {
    for (const each of [route.path ?? []].flat()) {
      const pattern = toSegments(each);
      const child = route.children?.find(({ path: own = '' }) =>
        [own].flat().some(below => isMatch([...pattern, ...toSegments(below)], segments)),
      );
      const continues = route.children && isMatch(pattern, segments.slice(0, pattern.length));
      const found = child ?? (continues || isMatch(pattern, segments) ? route : undefined);
      if (found?.i18nTitleKey || found?.metaDescriptionKey) return found;
    }
  }
  return undefined;
}
