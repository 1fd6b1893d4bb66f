import { useLayoutEffect, useRef } from 'react';
import { useSearchParams } from 'react-router';
import { shallowEqual } from 'react-redux';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { selectMyPlaylists, selectMySchedules, selectMyStations } from '../../core/library/librarySelectors';
import type { LibraryFilter } from '../../core/library/libraryTypes';
import { yourLibraryActions } from '../../core/library/yourLibrarySlice';
import type { RootState } from '../../core/rootState';
import type { AppThunk } from '../../core/storeTypes';
import { selectLibraryStatus } from '../rows/libraryStatus';
import { readAddress, writeAddress, type LibraryPageState } from './libraryAddress';

/** The page opens as its address says, and the address follows what the page shows. */
export function useLibraryPageUrlSync(): void {
  const [query, setQuery] = useSearchParams();
  const written = useRef<LibraryPageState>(null);
  const page = useAppSelector(selectPageState, shallowEqual);
  const emptyTabs = useAppSelector(selectEmptyTabs);
  const dispatch = useAppDispatch();

  useLayoutEffect(() => {
    const isOpening = written.current === null;
    // A link to this very page changes the address alone.
    const isShown = !isOpening && page !== written.current;
    const said = isShown ? page : readAddress(query);
    written.current = page;
    if (isOpening) dispatch(openPage(said));
    const isEmpty = emptyTabs.includes(said.pageFilter);
    if (isEmpty) dispatch(yourLibraryActions.setPageFilter({ filter: 'ALL' }));
    const next = writeAddress(query, isEmpty ? { ...said, pageFilter: 'ALL' } : said);
    if (next.toString() !== query.toString()) setQuery(next, { replace: true });
  }, [page, query, setQuery, emptyTabs, dispatch]);

  useLayoutEffect(
    () => () => {
      written.current = null;
      dispatch(yourLibraryActions.resetPageFilters());
    },
    [dispatch],
  );
}

const selectPageState = ({ yourLibrary }: RootState): LibraryPageState => ({
  pageSearch: yourLibrary.pageSearch,
  pageFilter: yourLibrary.pageFilter,
  pageView: yourLibrary.pageView,
  pageOrderBy: yourLibrary.pageOrderBy,
  pageOrderDirection: yourLibrary.pageOrderDirection,
});

const openPage =
  (page: LibraryPageState): AppThunk<void> =>
  dispatch => {
    // The visit before may have ended with the application, and its choices are kept.
    dispatch(yourLibraryActions.resetPageFilters());
    dispatch(yourLibraryActions.setPageSearch({ search: page.pageSearch }));
    dispatch(yourLibraryActions.setPageFilter({ filter: page.pageFilter }));
    dispatch(yourLibraryActions.setPageView({ view: page.pageView }));
    dispatch(yourLibraryActions.setPageOrderBy({ orderBy: page.pageOrderBy }));
    dispatch(yourLibraryActions.setPageOrderDirection({ orderDirection: page.pageOrderDirection }));
  };

const LISTS = [
  { filter: 'STATIONS', list: 'myStations', select: selectMyStations },
  { filter: 'PLAYLISTS', list: 'myPlaylists', select: selectMyPlaylists },
  { filter: 'SCHEDULES', list: 'mySchedules', select: selectMySchedules },
] as const;

/** Those that have nothing to show, once that is certain. As one text, which stays the same. */
function selectEmptyTabs(state: RootState): string {
  const isCertain = (list: (typeof LISTS)[number]['list']) =>
    !['waiting', 'failed'].includes(selectLibraryStatus(state, list));
  return LISTS.filter(({ list, select }) => select(state).length === 0 && isCertain(list))
    .map(({ filter }): LibraryFilter => filter)
    .join();
}
