import { getZoneStreamingDeviceId } from '../../core/zones/zoneRules';
import type { StreamingDevice, Zone } from '../../core/zones/zoneTypes';

/** Returns the devices that aren't linked to a zone yet. */
export function getUnassignedStreamingDevices(devices: readonly StreamingDevice[], zones: readonly Zone[]) {
  const assigned = new Set(zones.map(zone => getZoneStreamingDeviceId(zone)));
  return devices.filter(({ _id, id }) => ![_id, id].some(each => each && assigned.has(each)));
}
