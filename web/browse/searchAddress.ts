import { useLocation, useNavigate } from 'react-router';
import type { BrowseSection } from '../core/browse/browseTypes';
import { pageHistory } from '../core/pages/pageHistory';
import { ROUTES } from '../core/pages/routes';

export type ResultsSection = '' | 'tracks' | 'stations' | 'playlists' | 'schedules' | 'categories';

export const SEARCH_DEBOUNCE_MS = 300;

/**
 * Router state of URLs that change while the user types a search. `typed` is the text with its spaces. `isContinued` is
 * false for the first letter.
 */
export type TypingState = { typed: string; isContinued: boolean };

/** Longer texts may not fit into a URL. */
export const MAX_SEARCH_LENGTH = 500;

/** The router treats backslashes as slashes, even encoded ones, so URLs contain this character instead. */
const BACKSLASH = '⧵';

/** The path of the results, or of one section of them. The text is always a single segment. */
export function searchPath(text: string, section: ResultsSection = ''): string {
  // Browsers resolve the segments "." and "..", even encoded ones. A space at the end prevents that and is ignored.
  const isStep = text === '.' || text === '..';
  const segment = encodeURIComponent(isStep ? `${text} ` : text.replaceAll('\\', BACKSLASH));
  return `${ROUTES.SEARCH}/${segment}/${section}`.replace(/\/$/, '');
}

/** Returns null for paths of other pages. */
export function readSearchText(pathname: string): string | null {
  const segment = /^\/search\/([^/]+)/.exec(pathname)?.[1];
  if (segment === undefined) return null;
  try {
    return decodeURIComponent(segment).replaceAll(BACKSLASH, '\\').trim();
  } catch {
    return segment; // malformed, for example typed by hand
  }
}

export const useSearchText = () => readSearchText(useLocation().pathname) ?? '';

export const browsePath = (section: BrowseSection) => `${ROUTES.SEARCH}?section=${section}`;

/** Opens a path. If it is already open, no history entry is added. */
export function useGoTo() {
  const navigate = useNavigate();
  return (path: string) => {
    // `useLocation()` may be late, because pages render in a transition.
    const { pathname, search } = pageHistory.getLocation();
    void navigate(path, { replace: path === pathname + search });
  };
}
