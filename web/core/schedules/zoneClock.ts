import { fetchLocations } from '../locations/locationsOperations';
import { isDesktopOffline } from '../service/network';
import { TIMEOUT_MS } from '../service/timeouts';
import { mainStore } from '../store/mainStore';
import type { RootState } from '../store/rootState';
import type { Zone } from '../zones/zoneTypes';
import { resolveZoneTimezone } from './scheduleSelectors';

/**
 * Whether the place of a zone, and so its clock, has been asked for, be it before the last restart. Without a network
 * nobody can be asked: then the account's own clock has to do.
 */
export const isZoneClockKnown = ({ locations: { clocks, loads } }: RootState, { locationId }: Zone) =>
  !locationId ||
  clocks[locationId] !== undefined ||
  loads.locations?.result !== undefined ||
  isDesktopOffline();

/** The clock that a zone plays by, also when its place is still being loaded. */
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
