import { useCallback } from 'react';
import { useLocation } from 'react-router';
import { pageHistory } from './pageHistory';

/**
 * Changes the query in the address of this page. What is drawn lags behind the address, so the change starts
 * from the address itself: one made a moment ago stays, and whoever has just left is not called back.
 */
export function useQueryChange() {
  const { pathname } = useLocation();
  return useCallback(
    (change: (query: URLSearchParams) => URLSearchParams) => {
      const address = pageHistory.getLocation();
      if (address.pathname !== pathname) return;
      const query = new URLSearchParams(address.search);
      const search = change(query).toString();
      if (search !== query.toString()) pageHistory.replace({ pathname, search });
    },
    [pathname],
  );
}
