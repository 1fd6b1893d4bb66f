import { useCallback, useEffect } from 'react';
import { useLocation, useSearchParams } from 'react-router';
import { useAppDispatch, useAppSelector } from '../store/hooks';
import type { RootState } from '../store/rootState';
import type { AppThunk } from '../store/storeTypes';
import { pageHistory } from './pageHistory';

type Values = Record<string, string | null | undefined>;

/** Returns the query with these values. Parameters without a value are removed, all others stay. */
export function withValues(before: URLSearchParams, values: Values): URLSearchParams {
  const query = new URLSearchParams(before);
  for (const [name, value] of Object.entries(values)) {
    if (value) query.set(name, value);
    else query.delete(name);
  }
  return query;
}

/**
 * Returns a function that changes the query of this page. It starts from the current URL, because the rendered one may
 * be older, and does nothing if the user has left the page.
 */
export function useQueryChange() {
  const { pathname } = useLocation();
  return useCallback(
    (change: Values | ((query: URLSearchParams) => URLSearchParams)) => {
      const location = pageHistory.getLocation();
      if (location.pathname !== pathname) return;
      const query = new URLSearchParams(location.search);
      const next = typeof change === 'function' ? change(query) : withValues(query, change);
      const search = next.toString();
      if (search !== query.toString()) pageHistory.replace({ pathname, search }, location.state);
    },
    [pathname],
  );
}

/** Debounces typing: a new URL re-renders every link of the page. */
const PAUSE_MS = 300;

/**
 * Keeps a page's filters in its URL, so that links include them. `write` adds the filters in the store to the query.
 */
export function useFiltersInUrl(write: (state: RootState, before: URLSearchParams) => URLSearchParams) {
  const dispatch = useAppDispatch();
  const [searchParams] = useSearchParams();
  const changeQuery = useQueryChange();
  const wanted = useAppSelector(state => write(state, searchParams).toString());
  useEffect(() => {
    // The filters may have changed since the last render.
    const follow = (): AppThunk => (_, getState) => changeQuery(query => write(getState(), query));
    const timer = setTimeout(() => dispatch(follow()), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [dispatch, wanted, searchParams, changeQuery, write]);
}
