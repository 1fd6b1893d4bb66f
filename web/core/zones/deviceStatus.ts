import { ApiError, getErrorStatus } from '../service/apiError';
import { zonesApi } from './zonesApi';
import type { DeviceStatus } from './zoneTypes';

/** Pollers and screens ask for the same device within a moment. */
const FRESH_MS = 1_200;
/** How long a device that could not be reached is left alone. */
const UNREACHABLE_MS = 60_000;
/** So many failures in a row make it that: a single one says more about the way there. */
const MAX_FAILURES = 3;

type Entry = {
  pending?: Promise<DeviceStatus>;
  result?: { status: DeviceStatus; at: number };
  failure?: { error: unknown; until: number };
  failuresInARow?: number;
};

const entries = new Map<string, Entry>();

// A network that comes back brings the devices with it.
globalThis.addEventListener?.('online', () => {
  for (const entry of entries.values()) {
    if (!hasTerminalFailure(entry)) Object.assign(entry, { failure: undefined, failuresInARow: 0 });
  }
});

const hasTerminalFailure = (entry: Entry | undefined) => entry?.failure?.until === Infinity;

export async function fetchDeviceStatus(zoneId: string): Promise<DeviceStatus> {
  const entry = entries.get(zoneId) ?? {};
  entries.set(zoneId, entry);
  if (entry.failure && performance.now() < entry.failure.until) throw entry.failure.error;
  if (entry.result && performance.now() - entry.result.at < FRESH_MS) return entry.result.status;
  entry.pending ??= requestStatus(zoneId, entry).finally(() => {
    entry.pending = undefined;
  });
  const { pending } = entry;
  await Promise.allSettled([pending]);
  // Commanded or exchanged meanwhile, the device is no longer as this answer tells.
  return entries.get(zoneId) === entry ? pending : fetchDeviceStatus(zoneId);
}

/** Keeps its answer in `entry`, which nobody reads any more once the zone was invalidated. */
async function requestStatus(zoneId: string, entry: Entry): Promise<DeviceStatus> {
  try {
    const status = await zonesApi.getDeviceStatus(zoneId);
    entry.result = { status, at: performance.now() };
    entry.failure = undefined;
    entry.failuresInARow = 0;
    return status;
  } catch (error) {
    const isUnreachable = isDeviceUnreachable(error);
    entry.failuresInARow = (entry.failuresInARow ?? 0) + 1;
    if (isUnreachable && entry.failuresInARow < MAX_FAILURES) {
      // What it reported last still holds, as far as anybody knows.
      if (entry.result) return entry.result.status;
      throw new Error('The device has not answered yet', { cause: error });
    }
    const until = isTerminalDeviceStatusError(error)
      ? Infinity
      : isUnreachable
        ? performance.now() + UNREACHABLE_MS
        : 0;
    entry.failure = { error, until };
    throw error;
  }
}

/** After a command the device is in another state than the answers that are known or under way. */
export function invalidateDeviceStatus(zoneId: string): void {
  if (!hasTerminalFailure(entries.get(zoneId))) entries.delete(zoneId);
}

/** The zone got another device, or none. */
export const forgetDeviceStatus = (zoneId: string) => entries.delete(zoneId);

export const isTerminalDeviceStatusError = (error: unknown) => getErrorStatus(error) === 404;

/** The device, or the whole service, does not answer just now. */
export const isDeviceUnreachable = (error: unknown) =>
  getErrorStatus(error) === 502 || (error instanceof ApiError && error.status === undefined);
