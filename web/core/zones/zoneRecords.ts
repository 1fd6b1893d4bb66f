import { shareRun } from '../requests/shareRun';
import { streamingDevicesApi } from './streamingDevicesApi';
import { getZoneStreamingDeviceId, isDeviceSource, withStreamingState } from './zoneRules';
import type { AuthorizedList, MediaContext, StreamingDevice, Zone } from './zoneTypes';

type ServedEntry = string | { id?: string; _id?: string };

/** A zone as the service sends it. */
export type ServedZone = Omit<Zone, 'isStreaming' | 'source' | 'device' | 'mediaToPlay' | AuthorizedList> &
  Partial<Record<AuthorizedList, ServedEntry[] | null>> & { mediaToPlay?: Partial<MediaContext> | null };

const DEVICE_LIFETIME_MS = 30 * 60_000;

const known = new Map<string, { device: StreamingDevice; since: number }>();

const remember = (device: StreamingDevice) =>
  void known.set(device.id || device._id || '', { device, since: Date.now() });

/** All devices of the account, linked or not. */
export const listDevices = (): Promise<StreamingDevice[]> =>
  shareRun('streaming devices', async () => {
    const devices = await streamingDevicesApi.getStreamingDevices();
    for (const device of devices) remember(device);
    return devices;
  });

/**
 * An account may have hundreds of devices: one request loads them all, and only those that are missing are loaded one
 * by one.
 */
async function lookUp(id: string): Promise<StreamingDevice> {
  const devices = await listDevices().catch(() => []);
  const listed = devices.find(device => device.id === id || device._id === id);
  if (listed) return listed;
  const device = await streamingDevicesApi.getStreamDevice(id);
  remember(device);
  return device;
}

/**
 * Zones can be shown without their device. So if it can't be loaded, this resolves to the last known record, or
 * undefined.
 */
async function findDevice(id: string): Promise<StreamingDevice | undefined> {
  const held = known.get(id);
  if (held && Date.now() - held.since < DEVICE_LIFETIME_MS) return held.device;
  return shareRun(`streaming device ${id}`, () => lookUp(id)).catch(() => held?.device);
}

export async function normalizeZone(served: ServedZone): Promise<Zone> {
  const deviceId = getZoneStreamingDeviceId(served);
  return buildZone(served, deviceId ? await findDevice(deviceId) : undefined);
}

/** Loads each device only once, and all of them in parallel. */
export async function normalizeZoneList(served: ServedZone[]): Promise<Zone[]> {
  const ids = new Set(served.map(zone => getZoneStreamingDeviceId(zone)).filter(id => id !== undefined));
  const found = await Promise.all([...ids].map(async id => [id, await findDevice(id)] as const));
  const devices = new Map(found);
  return served.map(zone => buildZone(zone, devices.get(getZoneStreamingDeviceId(zone) ?? '')));
}

function buildZone(served: ServedZone, device: StreamingDevice | undefined): Zone {
  const playingSource = served.playing?.source;
  const { type, id } = served.mediaToPlay ?? {};
  return withStreamingState({
    ...served,
    ...(device && { device }),
    id: served.id || served._id,
    name: served.name ?? '',
    mediaToPlay: type && id ? { type, id } : undefined,
    source: (isDeviceSource(playingSource) && device?.serialNumber) || playingSource,
    authorizedStations: readIds(served.authorizedStations),
    authorizedPlaylists: readIds(served.authorizedPlaylists),
    authorizedSchedules: readIds(served.authorizedSchedules),
  });
}

const isIds = (list: ServedEntry[]): list is string[] => list.every(entry => typeof entry === 'string');

/** The service may send whole records instead of ids. */
function readIds(list: ServedEntry[] | null | undefined): string[] | undefined {
  if (!list) return undefined;
  if (isIds(list)) return list;
  return list.flatMap(entry => (typeof entry === 'string' ? entry : entry.id || entry._id || []));
}
