/*
 * Sends the zone requests to the service and turns served zones into `Zone` records, except in
 * `editZone`, which passes the response on as served. Writes go through `trackEdit` and zone reads
 * through `fetchFresh`, both from one tracker, so a read can have edits merged into its response.
 * A 404 on an edit or deletion also dispatches `zoneNotFound`, and the caller still gets the
 * error.
 */
import { createEditTracker } from '../requests/editTracker';
import { apiClient } from '../service/apiClient';
import { getErrorStatus } from '../service/apiError';
import { apiPath } from '../service/apiPath';
import { mainStore } from '../store/mainStore';
import { zoneNotFound } from '../store/serviceEvents';
import { normalizeZone, normalizeZoneList, type ServedZone } from './zoneRecords';
import type { DeviceStatus, Zone, ZonePatch } from './zoneTypes';

type ZoneQuery = { isZoneNewlyInactive?: boolean };

/** For requests that fail with 404 only if the zone was deleted: the zones are reloaded then. */
export const reloadZonesOn404 = <T>(request: Promise<T>) =>
  request.catch((error: unknown) => {
    if (getErrorStatus(error) === 404) mainStore().dispatch(zoneNotFound());
    throw error;
  });

type ZoneChange = { id: string; patch: ZonePatch };

const { trackEdit, fetchFresh } = createEditTracker<ZoneChange>();

/**
 * The merge is shallow: a patched field replaces the whole old value, and a zone with another id
 * is returned as it is.
 */
const mergeEdit = (zone: Zone, { id, patch }: ZoneChange) => (zone.id === id ? { ...zone, ...patch } : zone);

export const zonesApi = {
  getMyZones: (params: ZoneQuery = {}) =>
    fetchFresh(async () => normalizeZoneList(await apiClient.get<ServedZone[]>('/zones', { params })), {
      mergeEdit: (zones, change) => zones.map(zone => mergeEdit(zone, change)),
    }),
  getZone: (id: string) =>
    fetchFresh(async () => normalizeZone(await apiClient.get<ServedZone>(apiPath`/zones/${id}`)), {
      mergeEdit,
    }),
  getDeviceStatus: (id: string) => apiClient.get<DeviceStatus>(apiPath`/zones/${id}/device-status`),
  // The id in the path is the location's. No change is passed to the tracker, because the zone's
  // own id comes only with the response.
  newZoneForLocation: async (locationId: string, zone: ZonePatch) =>
    normalizeZone(await trackEdit(apiClient.post<ServedZone>(apiPath`/zones/${locationId}`, zone))),
  /** Resolves to the updated zone, or to an empty object if the response has no body. */
  editZone: async (id: string, patch: ZonePatch): Promise<Partial<ServedZone>> => {
    const request = apiClient.patch<ServedZone | undefined>(apiPath`/zones/${id}`, patch);
    return (await trackEdit(reloadZonesOn404(request), { id, patch })) ?? {};
  },
  deleteZone: (id: string) => trackEdit(reloadZonesOn404(apiClient.delete<unknown>(apiPath`/zones/${id}`))),
  // Not wrapped in `reloadZonesOn404`, since a 404 may concern the device instead of the zone.
  linkStreamingDevice: (zoneId: string, streamingDeviceId: string) =>
    trackEdit(apiClient.put<unknown>(apiPath`/zones/${zoneId}/streaming-device`, { streamingDeviceId })),
  unlinkStreamingDevice: (zoneId: string) =>
    trackEdit(apiClient.delete<unknown>(apiPath`/zones/${zoneId}/streaming-device`)),
};
