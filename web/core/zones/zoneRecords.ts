import { currentSession } from '../service/session';
import { streamingDevicesApi } from './streamingDevicesApi';
import { getZoneStreamingDeviceId, isDeviceSource, withStreamingState } from './zoneRules';
import type { AuthorizedList, StreamingDevice, Zone } from './zoneTypes';

type ServedEntry = string | { id: string };

/** A zone as the service sends it. */
export type ServedZone = Omit<Zone, 'isStreaming' | 'source' | 'device' | AuthorizedList> &
  Partial<Record<AuthorizedList, ServedEntry[] | null>>;

const DEVICE_LIFETIME_MS = 30 * 60_000;

type Lookup = { startedAt: number; device: Promise<StreamingDevice | undefined> };
const lookups = new Map<string, Lookup>();

let listing: { session: number; devices: Promise<StreamingDevice[]> } | undefined;

/** All devices of the account, linked or not. Whoever needs them meanwhile shares the answer. */
export function listDevices(): Promise<StreamingDevice[]> {
  const session = currentSession();
  if (listing?.session === session) return listing.devices;
  const ask = async () => {
    try {
      const devices = await streamingDevicesApi.getStreamingDevices();
      for (const device of devices)
        lookups.set(device.id ?? device._id ?? '', {
          startedAt: Date.now(),
          device: Promise.resolve(device),
        });
      return devices;
    } finally {
      if (listing?.session === session) listing = undefined;
    }
  };
  listing = { session, devices: ask() };
  return listing.devices;
}

/** A chain has hundreds of devices: one request brings them all, and only those that it lacks are asked for singly. */
async function lookUp(id: string): Promise<StreamingDevice> {
  const devices = await listDevices().catch(() => []);
  const listed = devices.find(device => device.id === id || device._id === id);
  return listed ?? streamingDevicesApi.getStreamDevice(id);
}

/** A zone can do without the record of its device, so a failed look-up gives the last known one or none. */
function findDevice(id: string): Promise<StreamingDevice | undefined> {
  const known = lookups.get(id);
  if (known && Date.now() - known.startedAt < DEVICE_LIFETIME_MS) return known.device;
  const device = lookUp(id).catch(() => {
    if (known) lookups.set(id, known);
    else lookups.delete(id);
    return known?.device;
  });
  lookups.set(id, { startedAt: Date.now(), device });
  return device;
}

export async function normalizeZone(served: ServedZone): Promise<Zone> {
  const deviceId = getZoneStreamingDeviceId(served);
  return buildZone(served, deviceId ? await findDevice(deviceId) : undefined);
}

/** Asks for each device once, for all of them at the same time. */
export async function normalizeZoneList(served: ServedZone[]): Promise<Zone[]> {
  const ids = new Set(served.map(zone => getZoneStreamingDeviceId(zone)).filter(id => id !== undefined));
  const found = await Promise.all([...ids].map(async id => [id, await findDevice(id)] as const));
  const devices = new Map(found);
  return served.map(zone => buildZone(zone, devices.get(getZoneStreamingDeviceId(zone) ?? '')));
}

function buildZone(served: ServedZone, device: StreamingDevice | undefined): Zone {
  const playingSource = served.playing?.source;
  return withStreamingState({
    ...served,
    ...(device && { device }),
    id: served.id || served._id,
    source: (isDeviceSource(playingSource) && device?.serialNumber) || playingSource,
    authorizedStations: readIds(served.authorizedStations),
    authorizedPlaylists: readIds(served.authorizedPlaylists),
    authorizedSchedules: readIds(served.authorizedSchedules),
  });
}

const isIds = (list: ServedEntry[]): list is string[] => list.every(entry => typeof entry === 'string');

/** The service may send whole records where ids are enough. */
function readIds(list: ServedEntry[] | null | undefined): string[] | undefined {
  if (!list) return undefined;
  return isIds(list) ? list : list.map(entry => (typeof entry === 'string' ? entry : entry.id));
}
