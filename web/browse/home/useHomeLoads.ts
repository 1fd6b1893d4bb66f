import { useDeferredValue, useEffect } from 'react';
import { selectUserId } from '../../core/auth/authSelectors';
import { fetchCuratedPlaylists, fetchCuratedStations, fetchMoods } from '../../core/browse/browseOperations';
import {
  fetchRecentlyPlayed,
  fetchStationsMadeForYou,
  selectPlayedZoneId,
} from '../../core/home/homeOperations';
import { fetchCurrentSeasonalContent } from '../../core/seasons/seasonsOperations';
import { useIsOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { selectOwnBusinessType } from './homeStatus';

/** The moods are for other pages, so they are requested after the content of this page. */
const MOODS_DELAY_MS = 300;

const FORCED = { force: true };

/** Reloads the content when the page opens, and when the service can be reached again. */
export function useHomeLoads() {
  const isOnline = !useIsOffline();
  const knownUserId = useAppSelector(selectUserId);
  const wantedUserId = isOnline ? knownUserId : null;
  // If there is content from earlier, it renders before the requests are sent.
  const hasContent = useAppSelector(({ home }) => home.ownerUserId !== null);
  const userId = useDeferredValue(wantedUserId, hasContent ? null : wantedUserId);
  const businessType = useAppSelector(state => selectOwnBusinessType(state)?.name);
  const mayHandleStations = useAppSelector(({ auth }) => auth.canHandlePreMadeStations);
  const mayHandlePlaylists = useAppSelector(({ auth }) => auth.canHandlePreMadePlaylists);
  // When the zone changes, `homeEffects` reloads this row. Here it only matters whether there is a zone.
  const hasZone = useAppSelector(state => selectPlayedZoneId(state) !== undefined);
  const dispatch = useAppDispatch();

  useEffect(() => {
    if (userId && businessType) void dispatch(fetchStationsMadeForYou({ businessType, ...FORCED }));
  }, [userId, businessType, mayHandleStations, dispatch]);

  useEffect(() => {
    if (userId && mayHandlePlaylists) void dispatch(fetchCuratedPlaylists(FORCED));
  }, [userId, mayHandlePlaylists, dispatch]);

  useEffect(() => {
    if (userId && mayHandleStations) void dispatch(fetchCuratedStations(FORCED));
  }, [userId, mayHandleStations, dispatch]);

  useEffect(() => {
    if (userId && (mayHandleStations || mayHandlePlaylists)) {
      void dispatch(fetchCurrentSeasonalContent(FORCED));
    }
  }, [userId, mayHandleStations, mayHandlePlaylists, dispatch]);

  useEffect(() => {
    if (!userId) return;
    const timer = setTimeout(() => void dispatch(fetchMoods(FORCED)), MOODS_DELAY_MS);
    return () => clearTimeout(timer);
  }, [userId, dispatch]);

  useEffect(() => {
    if (userId && hasZone) void dispatch(fetchRecentlyPlayed(FORCED));
  }, [userId, hasZone, dispatch]);
}
