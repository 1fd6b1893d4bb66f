import { apiClient } from '../apiClient';
import { getErrorStatus } from '../apiError';
import { apiPath } from '../apiPath';
import { followEdits } from '../followEdits';
import { mainStore } from '../mainStore';
import { zoneMissed } from '../serviceEvents';
import { normalizeZone, normalizeZoneList, type ServedZone } from './zoneRecords';
import type { DeviceStatus, ZonePatch } from './zoneTypes';

export type ZoneQuery = { isZoneNewlyInactive?: boolean };

/** For requests that only a zone's end can have refused in this way. */
export const noticeMissingZone = <T>(request: Promise<T>) =>
  request.catch((error: unknown) => {
    if (getErrorStatus(error) === 404) mainStore().dispatch(zoneMissed());
    throw error;
  });

const edits = followEdits();
const { afterEdits } = edits;
const edit = <T>(request: Promise<T>) => edits.edit(noticeMissingZone(request));

export const zonesApi = {
  getMyZones: (params: ZoneQuery = {}) =>
    afterEdits(async () => normalizeZoneList(await apiClient.get<ServedZone[]>('/zones', { params }))),
  getZone: (id: string) =>
    afterEdits(async () => normalizeZone(await apiClient.get<ServedZone>(apiPath`/zones/${id}`))),
  getDeviceStatus: (id: string) => apiClient.get<DeviceStatus>(apiPath`/zones/${id}/device-status`),
  newZoneForLocation: async (locationId: string, zone: ZonePatch) =>
    normalizeZone(await apiClient.post<ServedZone>(apiPath`/zones/${locationId}`, zone)),
  /** Gives the service's own record, which says whether a device plays the zone. */
  editZone: (id: string, patch: ZonePatch) => edit(apiClient.patch<ServedZone>(apiPath`/zones/${id}`, patch)),
  deleteZone: (id: string) => edit(apiClient.delete<unknown>(apiPath`/zones/${id}`)),
  linkStreamingDevice: (zoneId: string, streamingDeviceId: string) =>
    apiClient.put<unknown>(apiPath`/zones/${zoneId}/streaming-device`, { streamingDeviceId }),
  unlinkStreamingDevice: (zoneId: string) =>
    apiClient.delete<unknown>(apiPath`/zones/${zoneId}/streaming-device`),
};
