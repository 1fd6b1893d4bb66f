import { fetchLocations } from '../locations/locationsOperations';
import { mainStore } from '../mainStore';
import type { Zone } from '../zones/zoneTypes';
import { resolveZoneTimezone } from './scheduleSelectors';

/** Music starts by a clock that may be wrong rather than not at all. */
const PATIENCE_MS = 3_000;

/** The clock that a zone plays by, also when its place is still being loaded. */
export async function findZoneTimezone(zone: Zone): Promise<string> {
  const { dispatch, getState, subscribe } = mainStore();
  const isSettled = () => {
    const { locations, loads } = getState().locations;
    return locations.length > 0 || loads.locations?.result !== undefined;
  };
  if (zone.locationId && !isSettled()) {
    void dispatch(fetchLocations());
    await new Promise<void>(resolve => {
      const end = () => {
        clearTimeout(timer);
        stop();
        resolve();
      };
      const timer = setTimeout(end, PATIENCE_MS);
      const stop = subscribe(() => isSettled() && end());
    });
  }
  return resolveZoneTimezone(getState(), zone);
}
