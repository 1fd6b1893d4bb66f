import type { NavigateFunction } from 'react-router';
import type { User } from '../../core/auth/authTypes';
import { fetchMyLibrary } from '../../core/library/libraryOperations';
import { editZoneModalActions } from '../../core/modals/editZoneModalSlice';
import { zonePath } from '../../core/pages/routes';
import type { AppDispatch } from '../../core/store/storeTypes';
import { showWarningToast } from '../../core/toasts';
import { zonesApi } from '../../core/zones/zonesApi';
import { reloadChangedZones } from '../../core/zones/zonesOperations';
import type { Zone } from '../../core/zones/zoneTypes';

type Items = readonly { id: string }[];

const toIds = (items: Items) => items.map(({ id }) => id);

/** New zones may play the user's whole library. */
export const allowAll = (stations: Items, playlists: Items, schedules: Items) => ({
  authorizedStations: toIds(stations),
  authorizedPlaylists: toIds(playlists),
  authorizedSchedules: toIds(schedules),
});

type NewZone = {
  dispatch: AppDispatch;
  navigate: NavigateFunction;
  locationId: string;
  zoneName: string;
  user: User | null;
  tLabel: (key: string, options?: Record<string, unknown>) => string;
};

/**
 * Creates a zone that may play the whole library and plays its first station. Opens the zone's page and its editor.
 * Without a station it creates nothing and resolves to `null`.
 */
export async function createZoneForLocation({
  dispatch,
  navigate,
  locationId,
  zoneName,
  user,
  tLabel,
}: NewZone): Promise<Zone | null> {
  const { stations, playlists, schedules } = await dispatch(fetchMyLibrary());
  const [first] = stations;
  if (!first) {
    showWarningToast(tLabel('You need at least one station to create a {{zone}}'));
    return null;
  }
  const zone = await zonesApi
    .newZoneForLocation(locationId, {
      description: '',
      name: zoneName,
      mediaToPlay: { id: first.id, type: 'station' },
      ...allowAll(stations, playlists, schedules),
    })
    // Reloads the zones also after an error: if only the response was lost, the new zone exists.
    .finally(() => void dispatch(reloadChangedZones()));
  void navigate(zonePath(user?.labelPreferences, zone.id));
  dispatch(editZoneModalActions.setZone({ zone }));
  return zone;
}
