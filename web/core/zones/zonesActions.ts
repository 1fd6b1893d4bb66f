import { createAction } from '@reduxjs/toolkit';
import type { PendingAuthorization, DeviceStatus, MediaContext, Zone, ZonePatch } from './zoneTypes';

/** The newest list of the service. */
export const setZones = createAction<Zone[]>('zones/setZones');

/** What the zone plays from now on. `isUnsent`: the service could not be told of it yet. */
export const updateZoneMediaToPlay = createAction<{ id: string; context: MediaContext; isUnsent?: boolean }>(
  'zones/updateZoneMediaToPlay',
);
export const updateZoneFromDeviceStatus = createAction(
  'zones/updateZoneFromDeviceStatus',
  (report: { zoneId: string; status: DeviceStatus }) => ({ payload: report, meta: { now: Date.now() } }),
);

/** This application plays for another zone now. */
export const currentZoneChosen = createAction<Zone>('zones/currentZoneChosen');
/** For the time of an outage; null: nobody returns any more. */
export const ownZoneLeft = createAction<string | null>('zones/ownZoneLeft');

export const authorizationStarted = createAction<PendingAuthorization>('zones/authorizationStarted');
export const authorizationRefused = createAction<PendingAuthorization>('zones/authorizationRefused');
/** There are other zones, locations or devices now. */
export const zonesChanged = createAction('zones/zonesChanged');
/** The service took over these fields of a zone. */
export const zoneSaved = createAction<{ zoneId: string; patch: ZonePatch }>('zones/zoneSaved');
