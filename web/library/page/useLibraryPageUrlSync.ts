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
 * Reads the state of the page from the URL when it opens, and then writes every change to the URL. Returns whether the
 * state has been read: before that, the list would render in another order.
 */
export function useLibraryPageUrlSync(): boolean {
  const dispatch = useAppDispatch();
  const [isOpen, setIsOpen] = useState(false);
  const [searchParams] = useSearchParams();
  useLayoutEffect(() => {
    dispatch(openPage(readAddress(searchParams)));
    // oxlint-disable-next-line react/set-state-in-effect -- runs before the first paint
    setIsOpen(true);
    return () => void dispatch(yourLibraryActions.resetPageFilters());
    // oxlint-disable-next-line react/exhaustive-deps -- the URL is read only when the page opens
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
    // Filters of the last visit are still persisted if the application was closed on this page.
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

/** Whether the list of the selected tab is loaded, and empty. */
function selectIsTabEmpty(state: RootState): boolean {
  const tab = TAB_LISTS[state.yourLibrary.pageFilter];
  if (!tab || tab.select(state).length > 0) return false;
  return !['waiting', 'failed'].includes(selectLibraryStatus(state, tab.list));
}
