import { ApiError, getErrorStatus } from '../service/apiError';
import { zonesApi } from './zonesApi';
import type { DeviceStatus } from './zoneTypes';

/** Several components need the status at the same time: they share a response for this long. */
const FRESH_MS = 1_200;
/** How long no requests are sent to a device that can't be reached. */
const UNREACHABLE_MS = 60_000;
/** A device counts as unreachable after this many failures in a row. Fewer may be caused by the network. */
const MAX_FAILURES = 3;

type Entry = {
  pending?: Promise<DeviceStatus>;
  result?: { status: DeviceStatus; at: number };
  failure?: { error: unknown; until: number };
  failuresInARow?: number;
};

const entries = new Map<string, Entry>();

// When the network is back, devices can be reached again.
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
  // If a command was sent or the device was replaced meanwhile, this response is outdated.
  return entries.get(zoneId) === entry ? pending : fetchDeviceStatus(zoneId);
}

/** Stores the response in `entry`. After a command or a change of the device, `entry` isn't used any more. */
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
      // Until the device counts as unreachable, its last known status is used.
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

/** After a command, stored and pending responses are outdated. */
export function invalidateDeviceStatus(zoneId: string): void {
  if (!hasTerminalFailure(entries.get(zoneId))) entries.delete(zoneId);
}

/** The zone got another device, or none. */
export const forgetDeviceStatus = (zoneId: string) => entries.delete(zoneId);

export const isTerminalDeviceStatusError = (error: unknown) => getErrorStatus(error) === 404;

/** The device or the service can't be reached at the moment. */
export const isDeviceUnreachable = (error: unknown) =>
  getErrorStatus(error) === 502 || (error instanceof ApiError && error.status === undefined);
