import type { RemoteCrossfade } from '../../playback/state/playerTypes';
import type { DeviceStatus, ZoneCrossfade } from './zoneTypes';

export const isDevicePlayingState = (state: string | undefined) => state === 'playing';
export const isDeviceTransitioningState = (state: string | undefined) => state === 'transitioning';

/**
 * Paused, stopped or without music. False without a state, because some devices only report which track has started.
 */
export const isDeviceSilentState = (state: string | undefined) =>
  Boolean(state) && !isDevicePlayingState(state) && !isDeviceTransitioningState(state);

/** Devices send their state in one of two fields, or in both. */
export function readDeviceState({ state, playing }: DeviceStatus): string | undefined {
  const states = [state, playing?.metadata?.state];
  return states.find(isDeviceTransitioningState) ?? states.find(Boolean);
}

/** Unknown counts as online. */
export const isDeviceStatusOnline = (report: Pick<DeviceStatus, 'online'> | null | undefined) =>
  report?.online !== false;

/**
 * Whether the status says more than which track has started: a state, a position, or that the device is offline.
 */
export function hasLiveDeviceStatus(status: DeviceStatus | null | undefined) {
  if (!status) return false;
  const { online, state, playing } = status;
  const hasPosition = typeof playing?.metadata?.durationMs === 'number';
  return online === false || Boolean(state) || playing?.source === 'dudezid' || hasPosition;
}

const DEFAULT_CROSSFADE_S = 6;
const MIN_CROSSFADE_S = 3;
const MAX_CROSSFADE_S = 12;

/** The crossfade in the range that devices accept; null if the zone has no such setting. */
export function toRemoteCrossfade(crossfade: ZoneCrossfade | null | undefined): RemoteCrossfade | null {
  if (typeof crossfade?.enabled !== 'boolean') return null;
  const seconds = Math.round(crossfade.crossFadeDuration ?? NaN);
  const isUsable = Number.isFinite(seconds) && seconds >= MIN_CROSSFADE_S;
  const durationS = isUsable ? Math.min(seconds, MAX_CROSSFADE_S) : DEFAULT_CROSSFADE_S;
  return { enabled: crossfade.enabled, durationS };
}
