import { useCallback } from 'react';
import { useLocation } from 'react-router';
import { pageHistory } from './pageHistory';

type Values = Record<string, string | null | undefined>;

/** The query with these values in it. A parameter without one leaves it, all others stay. */
export function withValues(before: URLSearchParams, values: Values): URLSearchParams {
  const query = new URLSearchParams(before);
  for (const [name, value] of Object.entries(values)) {
    if (value) query.set(name, value);
    else query.delete(name);
  }
  return query;
}

/**
 * Changes the query in the address of this page. What is drawn lags behind the address, so the change starts
 * from the address itself: one made a moment ago stays, and whoever has just left is not called back.
 */
export function useQueryChange() {
  const { pathname } = useLocation();
  return useCallback(
    (change: Values | ((query: URLSearchParams) => URLSearchParams)) => {
      const address = pageHistory.getLocation();
      if (address.pathname !== pathname) return;
      const query = new URLSearchParams(address.search);
      const next = typeof change === 'function' ? change(query) : withValues(query, change);
      const search = next.toString();
      if (search !== query.toString()) pageHistory.replace({ pathname, search });
    },
    [pathname],
  );
}
