import { createSlice, original } from '@reduxjs/toolkit';
import { reuseEqual } from '../store/reuseEqual';
import { contentCreated } from '../store/serviceEvents';
import { buildAuthorizationPatch, isDeviceSource, mergeDeviceStatus, mergeZoneRecord } from './zoneRules';
import * as actions from './zonesActions';
import * as operations from './zonesOperations';
import type { PendingAuthorization, Zone, ZonesState } from './zoneTypes';

const initialState: ZonesState = {
  ownerUserId: null,
  zones: [],
  loading: true,
  hasFailed: false,
  currentZone: null,
  leftZoneId: null,
  streamingDevices: [],
  streamingDevicesStatus: 'idle',
  pendingAuthorizations: [],
};

/** Changes a zone in the list, and also the current zone if it is the same. */
function updateZone(state: ZonesState, id: string, change: (zone: Zone) => Zone) {
  const apply = (draft: Zone) => {
    const zone = original(draft) ?? draft;
    return reuseEqual(zone, change(zone));
  };
  const at = state.zones.findIndex(zone => zone.id === id);
  const zone = state.zones[at];
  if (zone) state.zones[at] = apply(zone);
  if (state.currentZone?.id === id) state.currentZone = apply(state.currentZone);
}

/** Adds items that the user has just allowed, so that they stay visible until the service has responded. */
const withPendingAuthorizations = (zone: Zone, pending: PendingAuthorization[]) =>
  pending
    .filter(({ zoneId, list, id }) => zoneId === zone.id && zone[list]?.includes(id) === false)
    .reduce<Zone>((shown, { list, id }) => ({ ...shown, [list]: [...(shown[list] ?? []), id] }), zone);

/** Merges a new record into the known one. Unchanged parts stay the same objects. */
function mergeFresh(held: Zone | undefined, fresh: Zone, pending: PendingAuthorization[]) {
  return reuseEqual(held, withPendingAuthorizations(mergeZoneRecord(held, fresh), pending));
}

function takeOverList(state: ZonesState, fresh: Zone[]) {
  const { zones, pendingAuthorizations } = original(state) ?? state;
  const held = new Map(zones.map(zone => [zone.id, zone]));
  const merged = fresh.map(zone => mergeFresh(held.get(zone.id), zone, pendingAuthorizations));
  const isSame = merged.length === zones.length && merged.every((zone, at) => zone === zones[at]);
  if (!isSame) state.zones = merged;
}

/** Removes the device from a zone, and `online`, which was the state of the device. */
function withoutDevice({ device, ...linked }: Zone): Zone {
  const { streamingDevice: _link, online: _online, ...zone } = linked;
  const wasDevice = device || isDeviceSource(zone.source) || isDeviceSource(zone.playing?.source);
  return wasDevice ? { ...zone, source: 'web' } : zone;
}

export const zonesSlice = createSlice({
  name: 'zones',
  initialState,
  reducers: {},
  extraReducers: builder =>
    builder
      .addCase(actions.setZones, (state, { payload }) => takeOverList(state, payload))
      .addCase(actions.updateZoneMediaToPlay, (state, { payload: { id, context, isUnsent } }) => {
        updateZone(state, id, ({ mediaAtService, ...zone }) => {
          const served = mediaAtService === undefined ? (zone.mediaToPlay ?? null) : mediaAtService;
          return { ...zone, mediaToPlay: context, ...(isUnsent && { mediaAtService: served }) };
        });
      })
      .addCase(actions.updateZoneFromDeviceStatus, (state, { payload: { zoneId, status }, meta }) => {
        updateZone(state, zoneId, zone => mergeDeviceStatus(zone, status, meta.now));
      })
      .addCase(actions.currentZoneChosen, (state, { payload }) => {
        const { zones, currentZone, pendingAuthorizations } = original(state) ?? state;
        const held = [...zones, currentZone].find(zone => zone?.id === payload.id) ?? undefined;
        state.currentZone = mergeFresh(held, payload, pendingAuthorizations);
        state.leftZoneId = null;
      })
      .addCase(actions.ownZoneLeft, (state, { payload }) => {
        state.leftZoneId = payload;
      })

      .addCase(actions.authorizationStarted, (state, { payload: authorization }) => {
        const zone = state.zones.find(({ id }) => id === authorization.zoneId);
        // If the item was already allowed, a failed request must not remove it.
        if (!zone || zone[authorization.list]?.includes(authorization.id)) return;
        state.pendingAuthorizations.push(authorization);
        updateZone(state, authorization.zoneId, shown => withPendingAuthorizations(shown, [authorization]));
      })
      .addCase(actions.authorizationRefused, (state, { payload: { zoneId, list, id } }) => {
        const at = state.pendingAuthorizations.findIndex(
          authorization =>
            authorization.zoneId === zoneId && authorization.list === list && authorization.id === id,
        );
        if (at < 0) return;
        state.pendingAuthorizations.splice(at, 1);
        updateZone(state, zoneId, zone => ({ ...zone, [list]: zone[list]?.filter(held => held !== id) }));
      })
      .addCase(actions.zoneSaved, (state, { payload: { zoneId, patch } }) => {
        const pending = state.pendingAuthorizations.filter(
          authorization =>
            authorization.zoneId !== zoneId || !patch[authorization.list]?.includes(authorization.id),
        );
        state.pendingAuthorizations = pending;
        updateZone(state, zoneId, zone => withPendingAuthorizations({ ...zone, ...patch }, pending));
      })

      .addCase(contentCreated, (state, { payload: { type, id, isAllowed } }) => {
        // The id is empty if the create request failed, or if the response lacks it.
        if (!isAllowed || !id) return;
        for (const zone of state.zones)
          updateZone(state, zone.id, held => ({ ...held, ...buildAuthorizationPatch(held, type, id) }));
      })

      .addCase(operations.fetchUserZones.pending, state => {
        state.loading ||= state.zones.length === 0;
        state.hasFailed = false;
      })
      .addCase(operations.fetchUserZones.fulfilled, (state, { payload }) => {
        const [, activeZone, ownerUserId] = payload;
        const currentId = (state.currentZone ?? activeZone)?.id;
        const current = original(state)?.zones.find(({ id }) => id === currentId);
        if (current) state.currentZone = reuseEqual(original(state)?.currentZone ?? undefined, current);
        if (ownerUserId) state.ownerUserId = ownerUserId;
        state.loading = false;
      })
      .addCase(operations.fetchUserZones.rejected, (state, { meta }) => {
        if (meta.aborted) return;
        state.loading = false;
        state.hasFailed = true;
      })

      .addCase(operations.setCurrentZone.fulfilled, (state, { payload }) => {
        updateZone(state, payload.id, zone => mergeFresh(zone, payload, state.pendingAuthorizations));
      })
      .addCase(operations.fetchZoneById.fulfilled, (state, { payload }) => {
        const isKnown = state.zones.some(({ id }) => id === payload.id);
        updateZone(state, payload.id, zone => mergeFresh(zone, payload, state.pendingAuthorizations));
        if (!isKnown) state.zones.push(payload);
      })
      .addCase(operations.deleteZone.fulfilled, (state, { payload: zoneId }) => {
        state.zones = state.zones.filter(({ id }) => id !== zoneId);
      })
      .addCase(operations.unlinkZoneStreamingDevice.fulfilled, (state, { meta }) => {
        updateZone(state, meta.arg.zoneId, withoutDevice);
      })

      .addCase(operations.fetchStreamingDevices.pending, state => {
        state.streamingDevicesStatus = 'loading';
      })
      .addCase(operations.fetchStreamingDevices.fulfilled, (state, { payload }) => {
        state.streamingDevices = payload;
        state.streamingDevicesStatus = 'ready';
      })
      .addCase(operations.fetchStreamingDevices.rejected, (state, { meta }) => {
        if (!meta.aborted) state.streamingDevicesStatus = 'idle';
      }),
});
