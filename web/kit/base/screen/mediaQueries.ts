/*
 * Lets components read media queries and the window's size straight from the browser, and draws
 * them again when a change event reports a new value.
 */
import { useSyncExternalStore } from 'react';

const SMALL_SCREEN = '(max-width: 768px)';
const NARROW_SCREEN = '(max-width: 991px)';

export const isMobileViewport = () => matchMedia(SMALL_SCREEN).matches;

export const useIsMobile = () => useMediaQuery(SMALL_SCREEN);
export const useIsNarrowScreen = () => useMediaQuery(NARROW_SCREEN);

function useMediaQuery(query: string) {
  return useSyncExternalStore(
    report => {
      const list = matchMedia(query);
      list.addEventListener('change', report);
      return () => list.removeEventListener('change', report);
    },
    () => matchMedia(query).matches,
  );
}

/** The window's inner size. */
export function useWindowSize() {
  // Two numbers compare by value. One snapshot returning `{ width, height }` would be a new object
  // at every read and never settle.
  const width = useSyncExternalStore(watchResize, () => innerWidth);
  const height = useSyncExternalStore(watchResize, () => innerHeight);
  return { width, height };
}

function watchResize(report: () => void) {
  addEventListener('resize', report);
  return () => removeEventListener('resize', report);
}
