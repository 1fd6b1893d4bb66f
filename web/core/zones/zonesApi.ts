import { followEdits } from '../requests/followEdits';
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

const { edit, afterEdits } = followEdits<ZoneChange>();

const layOver = (zone: Zone, { id, patch }: ZoneChange) => (zone.id === id ? { ...zone, ...patch } : zone);

export const zonesApi = {
  getMyZones: (params: ZoneQuery = {}) =>
    afterEdits(async () => normalizeZoneList(await apiClient.get<ServedZone[]>('/zones', { params })), {
      layOver: (zones, change) => zones.map(zone => layOver(zone, change)),
    }),
  getZone: (id: string) =>
    afterEdits(async () => normalizeZone(await apiClient.get<ServedZone>(apiPath`/zones/${id}`)), {
      layOver,
    }),
  getDeviceStatus: (id: string) => apiClient.get<DeviceStatus>(apiPath`/zones/${id}/device-status`),
  newZoneForLocation: async (locationId: string, zone: ZonePatch) =>
    normalizeZone(await edit(apiClient.post<ServedZone>(apiPath`/zones/${locationId}`, zone))),
  /** Gives the service's own record, which says whether a device plays the zone; it may be empty. */
  editZone: async (id: string, patch: ZonePatch): Promise<Partial<ServedZone>> => {
    const request = apiClient.patch<ServedZone | undefined>(apiPath`/zones/${id}`, patch);
    return (await edit(reloadZonesOn404(request), { id, patch })) ?? {};
  },
  deleteZone: (id: string) => edit(reloadZonesOn404(apiClient.delete<unknown>(apiPath`/zones/${id}`))),
  linkStreamingDevice: (zoneId: string, streamingDeviceId: string) =>
    edit(apiClient.put<unknown>(apiPath`/zones/${zoneId}/streaming-device`, { streamingDeviceId })),
  unlinkStreamingDevice: (zoneId: string) =>
    edit(apiClient.delete<unknown>(apiPath`/zones/${zoneId}/streaming-device`)),
};
