/** What a device is told, and reports. */
export type DeviceSetting = 'playing' | 'volume' | 'crossfade';

/** Devices go on reporting their old state for a moment after a command. */
const GUARD_MS = 8_000;
/** One that has reported the new state may yet be heard late with the old one. */
const SHORTEST_GUARD_MS = 2_000;

const guards = new Map<DeviceSetting, { since: number; until: number }>();

export function startRemoteCommandGuard(setting: DeviceSetting): void {
  const since = performance.now();
  guards.set(setting, { since, until: since + GUARD_MS });
}

/** Another device reports from here on. */
export const endRemoteCommandGuards = () => guards.clear();

const isRemoteCommandGuardActive = (setting: DeviceSetting) =>
  performance.now() < (guards.get(setting)?.until ?? 0);

/** Gives what a device reports, or nothing when that may be older than the last command to it. */
export function dropStaleReport<T>(setting: DeviceSetting, reported: T, isAsShown: boolean): T | undefined {
  const guard = guards.get(setting);
  if (guard && isAsShown) guard.until = Math.min(guard.until, guard.since + SHORTEST_GUARD_MS);
  return isRemoteCommandGuardActive(setting) ? undefined : reported;
}
