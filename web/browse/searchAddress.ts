import { useLocation, useNavigate } from 'react-router';
import type { BrowseSection } from '../core/browse/browseTypes';
import { pageHistory } from '../core/pages/pageHistory';
import { ROUTES } from '../core/pages/routes';

export type ResultsSection = '' | 'tracks' | 'stations' | 'playlists' | 'schedules' | 'categories';

/** Somebody who types is asked for once the text has been still for so long. */
export const SEARCH_DEBOUNCE_MS = 300;

/** Goes with addresses that follow the typing: the text with its blanks, and whether it is not the first. */
export type TypingState = { typed: string; goesOn: boolean };

/** A longer one would not fit into an address. */
export const MAX_SEARCH_LENGTH = 500;

/** The router takes backslashes for slashes, also encoded ones: in addresses this sign stands for them. */
const BACKSLASH = '⧵';

/** The page with the results, or one section of them. The text is one segment, whatever is in it. */
export function searchPath(text: string, section: ResultsSection = ''): string {
  // Addresses take "." and ".." for steps, encoded or not. Blanks at the end mean nothing.
  const isStep = text === '.' || text === '..';
  const segment = encodeURIComponent(isStep ? `${text} ` : text.replaceAll('\\', BACKSLASH));
  return `${ROUTES.SEARCH}/${segment}/${section}`.replace(/\/$/, '');
}

/** Null for addresses of other pages. */
export function readSearchText(pathname: string): string | null {
  const segment = /^\/search\/([^/]+)/.exec(pathname)?.[1];
  if (segment === undefined) return null;
  try {
    return decodeURIComponent(segment).replaceAll(BACKSLASH, '\\').trim();
  } catch {
    return segment; // typed by hand
  }
}

export const useSearchText = () => readSearchText(useLocation().pathname) ?? '';

/** One section of what there is to browse. */
export const browsePath = (section: BrowseSection) => `${ROUTES.SEARCH}?section=${section}`;

/** Goes to an address. The one that is open already is no further step for the way back. */
export function useGoTo() {
  const navigate = useNavigate();
  return (path: string) => {
    // What is drawn lags behind the address.
    const { pathname, search } = pageHistory.getLocation();
    void navigate(path, { replace: path === pathname + search });
  };
}
