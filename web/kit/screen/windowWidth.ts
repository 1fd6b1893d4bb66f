import { useCallback, useSyncExternalStore } from 'react';

/**
 * The maximum window width for each name, in pixels; several names may apply at a time. Styles find them on the root
 * element: `:where(:root[data-up-to~='phone']) .some-class { … }`. `:where()` adds no specificity.
 */
const WINDOW_WIDTHS = {
  /** The buttons of the full-screen player are closer together. */
  smallPhone: 350,
  /** Section headers show their actions below the title. */
  stackedHeaders: 640,
  /** One column, with a bar at the bottom. */
  phone: 768,
  /** The side panels open as drawers. */
  drawers: 900,
  /** The sidebar shows only icons. */
  narrowSidebar: 949,
  /** Forms and pages have fewer columns. */
  narrowForms: 991,
  /** The player has a shorter volume slider, and more room for titles. */
  shortRows: 1100,
  smallCards: 1200,
} as const;

type WindowWidth = keyof typeof WINDOW_WIDTHS;

/** Cached: every row of a list needs them, and `matchMedia()` is slow. */
const queries = new Map<WindowWidth, MediaQueryList>();

function queryOf(name: WindowWidth) {
  const query = queries.get(name) ?? matchMedia(`(max-width: ${WINDOW_WIDTHS[name]}px)`);
  queries.set(name, query);
  return query;
}

/** For event handlers. Components use `useIsWindowUpTo`, which re-renders them. */
export const isWindowUpTo = (name: WindowWidth) => queryOf(name).matches;

export function useIsWindowUpTo(name: WindowWidth) {
  const watch = useCallback(
    (report: () => void) => {
      const query = queryOf(name);
      query.addEventListener('change', report);
      return () => query.removeEventListener('change', report);
    },
    [name],
  );
  return useSyncExternalStore(watch, () => isWindowUpTo(name));
}

export const useIsMobile = () => useIsWindowUpTo('phone');
export const useIsNarrowScreen = () => useIsWindowUpTo('narrowForms');

/** Keeps the names for the current width in `data-up-to` of the root element. Returns a function that stops it. */
export function showWidthToStyles() {
  const names = Object.keys(WINDOW_WIDTHS) as WindowWidth[];
  const write = () => {
    document.documentElement.dataset.upTo = names.filter(isWindowUpTo).join(' ');
  };
  const stop = new AbortController();
  for (const name of names) queryOf(name).addEventListener('change', write, { signal: stop.signal });
  write();
  return () => stop.abort();
}
