import { useEffect, useLayoutEffect, useState } from 'react';
import { useSearchParams } from 'react-router';
import { selectMyPlaylists, selectMySchedules, selectMyStations } from '../../core/library/librarySelectors';
import type { LibraryFilter } from '../../core/library/libraryTypes';
import { yourLibraryActions } from '../../core/library/yourLibrarySlice';
import { useFiltersInUrl } from '../../core/pages/useQueryChange';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';
import type { AppThunk } from '../../core/store/storeTypes';
import { selectLibraryStatus } from '../rows/libraryStatus';
import { readAddress, writeAddress, type LibraryPageState } from './libraryAddress';

/**
 * The page opens as its address says, and the address follows what the page shows. Says whether the page is open:
 * drawn before that, its list would show in another order first.
 */
export function useLibraryPageUrlSync(): boolean {
  const dispatch = useAppDispatch();
  const [isOpen, setIsOpen] = useState(false);
  const [address] = useSearchParams();
  // Before the first paint.
  useLayoutEffect(() => {
    dispatch(openPage(readAddress(address)));
    // oxlint-disable-next-line react/set-state-in-effect -- before anything is painted
    setIsOpen(true);
    return () => void dispatch(yourLibraryActions.resetPageFilters());
    // oxlint-disable-next-line react/exhaustive-deps -- the page reads its address once
  }, [dispatch]);

  useFiltersInUrl(writePage);

  const isEmpty = useAppSelector(selectIsTabEmpty);
  useEffect(() => {
    if (isEmpty) dispatch(yourLibraryActions.setPageFilter({ filter: 'ALL' }));
  }, [dispatch, isEmpty]);
  return isOpen;
}

const writePage = ({ yourLibrary }: RootState, before: URLSearchParams) => writeAddress(before, yourLibrary);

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

type TabList = {
  list: 'myStations' | 'myPlaylists' | 'mySchedules';
  select: (state: RootState) => readonly unknown[];
};

const TAB_LISTS: Partial<Record<LibraryFilter, TabList>> = {
  STATIONS: { list: 'myStations', select: selectMyStations },
  PLAYLISTS: { list: 'myPlaylists', select: selectMyPlaylists },
  SCHEDULES: { list: 'mySchedules', select: selectMySchedules },
};

/** The chosen tab has nothing to show, and that is certain. */
function selectIsTabEmpty(state: RootState): boolean {
  const tab = TAB_LISTS[state.yourLibrary.pageFilter];
  if (!tab || tab.select(state).length > 0) return false;
  return !['waiting', 'failed'].includes(selectLibraryStatus(state, tab.list));
}
