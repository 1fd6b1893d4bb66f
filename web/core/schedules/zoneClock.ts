import { fetchLocations } from '../locations/locationsOperations';
import { isDesktopOffline } from '../service/network';
import { TIMEOUT_MS } from '../service/timeouts';
import { mainStore } from '../store/mainStore';
import type { RootState } from '../store/rootState';
import type { Zone } from '../zones/zoneTypes';
import { resolveZoneTimezone } from './scheduleSelectors';

/**
 * Whether the time zone of a zone's location is known, or won't become known: the zone has no location, the request for
 * the locations has ended, or the desktop app is offline.
 */
export const isZoneClockKnown = ({ locations: { clocks, loads } }: RootState, { locationId }: Zone) =>
  !locationId ||
  clocks[locationId] !== undefined ||
  loads.locations?.result !== undefined ||
  isDesktopOffline();

/** The time zone of a zone. If its location is still loading, waits for it a short time. */
export async function findZoneTimezone(zone: Zone): Promise<string> {
  const { dispatch, getState, subscribe } = mainStore();
  const isSettled = () => isZoneClockKnown(getState(), zone);
  if (!isSettled()) {
    void dispatch(fetchLocations());
    await new Promise<void>(resolve => {
      const end = () => {
        clearTimeout(timer);
        stop();
        resolve();
      };
      const timer = setTimeout(end, TIMEOUT_MS.timezone);
      const stop = subscribe(() => isSettled() && end());
    });
  }
  return resolveZoneTimezone(getState(), zone);
}
