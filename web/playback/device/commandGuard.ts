/** The settings that commands change and devices report. */
export type DeviceSetting = 'playing' | 'volume' | 'crossfade';

/** How long reports are ignored after a command: devices repeat their old state at first. */
const GUARD_MS = 8_000;
/** Once a device has reported the new state, this shorter time applies: an older report may still arrive. */
const SHORTEST_GUARD_MS = 2_000;

const guards = new Map<DeviceSetting, { since: number; until: number }>();

export function startRemoteCommandGuard(setting: DeviceSetting): void {
  const since = performance.now();
  guards.set(setting, { since, until: since + GUARD_MS });
}

/** Called when another zone, and so another device, is chosen, and after a refused command. */
export const endRemoteCommandGuards = () => guards.clear();

const isRemoteCommandGuardActive = (setting: DeviceSetting) =>
  performance.now() < (guards.get(setting)?.until ?? 0);

/** Returns what a device reports, or undefined if the report may be older than the last command. */
export function dropStaleReport<T>(setting: DeviceSetting, reported: T, isAsShown: boolean): T | undefined {
  const guard = guards.get(setting);
  if (guard && isAsShown) guard.until = Math.min(guard.until, guard.since + SHORTEST_GUARD_MS);
  return isRemoteCommandGuardActive(setting) ? undefined : reported;
}
