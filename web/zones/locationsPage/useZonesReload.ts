import { useEffect } from 'react';
import { fetchLocations } from '../../core/locations/locationsOperations';
import { useAppDispatch } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { refreshZones } from '../../core/zones/zonesOperations';

const INTERVAL_MS = 30_000;

/** The form of a location leaves nothing of the list behind. */
const loadMissingLocations = (): AppThunk => (dispatch, getState) => {
  const { locations, zones } = getState();
  if (locations.locations.length === 0 && !zones.loading) void dispatch(fetchLocations());
};

/** Keeps the zones, and with them the locations, as they are at the service while the page is seen. */
export function useZonesReload(): void {
  const dispatch = useAppDispatch();
  useEffect(() => {
    const renew = () => document.visibilityState !== 'hidden' && dispatch(refreshZones());
    dispatch(loadMissingLocations());
    renew();
    const timer = setInterval(renew, INTERVAL_MS);
    addEventListener('focus', renew);
    document.addEventListener('visibilitychange', renew);
    return () => {
      clearInterval(timer);
      removeEventListener('focus', renew);
      document.removeEventListener('visibilitychange', renew);
    };
  }, [dispatch]);
}
