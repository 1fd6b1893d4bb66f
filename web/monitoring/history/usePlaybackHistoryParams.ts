import { useEffect, useLayoutEffect } from 'react';
import { shallowEqual } from 'react-redux';
import { useSearchParams } from 'react-router';
import { fetchTracks, fetchZone } from '../../core/history/playbackHistoryOperations';
import { playbackHistoryActions } from '../../core/history/playbackHistorySlice';
import { fetchLocations } from '../../core/locations/locationsOperations';
import { useFiltersInUrl, useQueryChange } from '../../core/pages/useQueryChange';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { choosePlace, readDates, readMode, writeHistoryAddress, type HistoryMode } from './historyPlace';

/** Reads location, zone, section, search and dates from the URL, and updates it when the user changes a filter. */
export function usePlaybackHistoryParams() {
  const dispatch = useAppDispatch();
  const [searchParams] = useSearchParams();
  const changeQuery = useQueryChange();

  // A layout effect, because the first paint and the first request need the search and the dates.
  useLayoutEffect(() => {
    const search = searchParams.get('search');
    if (search) dispatch(playbackHistoryActions.setSearch(search));
    const dates = readDates(searchParams);
    dispatch(dates ? playbackHistoryActions.setDates(dates) : playbackHistoryActions.historyOpened());
    void dispatch(fetchLocations());
    // oxlint-disable-next-line react/exhaustive-deps -- the URL is only read when the page opens
  }, []);

  useFiltersInUrl(writeHistoryAddress);

  const { locationId, zoneId } = useAppSelector(state => choosePlace(state, searchParams), shallowEqual);
  // A new array reloads the list, even if the user selects the same days again.
  const dates = useAppSelector(state => state.playbackHistory.dates);
  useEffect(() => {
    const load = (): AppThunk => (_, getState) => {
      const { wantedZoneId, currentZone } = getState().playbackHistory;
      if (!zoneId) dispatch(playbackHistoryActions.setCurrentZone(null));
      // If the zone is already loaded, only its tracks are reloaded.
      else if (zoneId === wantedZoneId && currentZone) void dispatch(fetchTracks(zoneId));
      else void dispatch(fetchZone(zoneId));
    };
    dispatch(load());
  }, [dispatch, zoneId, dates]);

  return {
    activeSection: readMode(searchParams),
    selectedLocationId: locationId,
    selectedZoneId: zoneId,
    handleSectionChange: (section: HistoryMode) =>
      changeQuery({ section: section === 'objects' ? section : undefined }),
    handleLocationChange: (id: string | undefined) => changeQuery({ locationId: id, zoneId: undefined }),
    handleZoneChange: (id: string | undefined) =>
      changeQuery({ zoneId: id, ...(id && locationId ? { locationId } : {}) }),
  };
}
