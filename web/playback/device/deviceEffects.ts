/*
 * Compares the zones before and after each action that changes them, and resets what is known
 * about a replaced device.
 */
import type { Listen } from '../../core/store/storeTypes';
import { forgetDeviceStatus } from '../../core/zones/deviceStatus';
import { getZoneStreamingDeviceId } from '../../core/zones/zoneRules';
import { selectZones } from '../../core/zones/zonesSelectors';
import { setRemoteDeviceOnlineForZone } from '../state/playerChanges';

/** Drops the status of a zone's device when the zone gets another device or loses it. */
export function startDeviceEffects(listen: Listen): void {
  listen({
    predicate: (_, now, before) => selectZones(now) !== selectZones(before),
    effect(_, { getState, getOriginalState, dispatch }) {
      // Redux Toolkit allows `getOriginalState` only while the effect runs synchronously, so it
      // must not move behind an `await`.
      const before = new Map(selectZones(getOriginalState()).map(zone => [zone.id, zone]));
      for (const zone of selectZones(getState())) {
        const known = before.get(zone.id);
        // A zone that has just been added has no earlier device to compare with.
        if (!known || getZoneStreamingDeviceId(known) === getZoneStreamingDeviceId(zone)) continue;
        forgetDeviceStatus(zone.id);
        // Undefined means not known yet, unlike false for offline.
        dispatch(setRemoteDeviceOnlineForZone({ zoneId: zone.id, online: undefined }));
      }
    },
  });
}
