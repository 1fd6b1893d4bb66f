import { useCallback, useEffect } from 'react';
import { useLocation, useSearchParams } from 'react-router';
import { useAppDispatch, useAppSelector } from '../store/hooks';
import type { RootState } from '../store/rootState';
import type { AppThunk } from '../store/storeTypes';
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
      if (search !== query.toString()) pageHistory.replace({ pathname, search }, address.state);
    },
    [pathname],
  );
}

/** A new address draws every link of the page anew, so it waits for the end of a word. */
const PAUSE_MS = 300;

/** Keeps the filters of a page in its address: a link opens it with them. `write` puts those of the store there. */
export function useFiltersInUrl(write: (state: RootState, before: URLSearchParams) => URLSearchParams) {
  const dispatch = useAppDispatch();
  const [address] = useSearchParams();
  const changeQuery = useQueryChange();
  const wanted = useAppSelector(state => write(state, address).toString());
  useEffect(() => {
    // By now the filters may be others than those that this was drawn with.
    const follow = (): AppThunk => (_, getState) => changeQuery(query => write(getState(), query));
    const timer = setTimeout(() => dispatch(follow()), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [dispatch, wanted, address, changeQuery, write]);
}
