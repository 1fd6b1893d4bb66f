import { createAction } from '@reduxjs/toolkit';
import type { PendingAuthorization, DeviceStatus, MediaContext, Zone, ZonePatch } from './zoneTypes';

/** The zones were loaded. */
export const setZones = createAction<Zone[]>('zones/setZones');

/** The zone plays other media from now on. `isUnsent`: they can't be saved at the service yet. */
export const updateZoneMediaToPlay = createAction<{ id: string; context: MediaContext; isUnsent?: boolean }>(
  'zones/updateZoneMediaToPlay',
);
export const updateZoneFromDeviceStatus = createAction(
  'zones/updateZoneFromDeviceStatus',
  (report: { zoneId: string; status: DeviceStatus }) => ({ payload: report, meta: { now: Date.now() } }),
);

/** This application plays for another zone now. */
export const currentZoneChosen = createAction<Zone>('zones/currentZoneChosen');
/** The id of the zone to return to after an outage; null if the user stays in the current one. */
export const ownZoneLeft = createAction<string | null>('zones/ownZoneLeft');

export const authorizationStarted = createAction<PendingAuthorization>('zones/authorizationStarted');
export const authorizationRefused = createAction<PendingAuthorization>('zones/authorizationRefused');
/** Zones, locations or devices were added or removed. */
export const zonesChanged = createAction('zones/zonesChanged');
/** The service has saved these fields of a zone. */
export const zoneSaved = createAction<{ zoneId: string; patch: ZonePatch }>('zones/zoneSaved');
