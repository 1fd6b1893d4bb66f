import { useCallback, useSyncExternalStore } from 'react';

/**
 * The widest window, in pixels, that each name covers; a narrow window has several of them. Styles ask the
 * root element, in a form that adds no weight: `:where(:root[data-up-to~='phone']) .some-class { … }`.
 */
const WINDOW_WIDTHS = {
  /** The players' buttons stand closer together. */
  smallPhone: 350,
  /** What stands at the end of a section's header comes below its title. */
  stackedHeaders: 640,
  /** One column with a bar at its foot. */
  phone: 768,
  /** What stands at the sides opens as drawers. */
  drawers: 900,
  /** The sidebar shows icons alone. */
  narrowSidebar: 949,
  /** Forms put their columns below each other. */
  narrowForms: 991,
  /** Rows of a table show fewer figures, and the player a shorter volume. */
  shortRows: 1100,
  smallCards: 1200,
} as const;

type WindowWidth = keyof typeof WINDOW_WIDTHS;

/** Lists ask in every row, and a new query takes longer than the answer. */
const queries = new Map<WindowWidth, MediaQueryList>();

function queryOf(name: WindowWidth) {
  const query = queries.get(name) ?? matchMedia(`(max-width: ${WINDOW_WIDTHS[name]}px)`);
  queries.set(name, query);
  return query;
}

/** For presses; what is drawn asks `useIsWindowUpTo`. */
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

/** Keeps the names that hold now on the root element. */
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
