import type { RemoteCrossfade } from '../../playback/state/playerTypes';
import type { DeviceStatus, ZoneCrossfade } from './zoneTypes';

/** A zone's record carries the same fields as the status of its device. */
type Report = Pick<DeviceStatus, 'online' | 'playing'> | null | undefined;

export const isDevicePlayingState = (state: string | undefined) => state === 'playing';
export const isDeviceTransitioningState = (state: string | undefined) => state === 'transitioning';

/** Unknown counts as online. */
export const isDeviceStatusOnline = (report: Report) => report?.online !== false;

/** Whether the device tells how far it has played, and not only what. */
export function hasLiveDeviceStatus(report: Report) {
  if (!report) return false;
  const { online, playing } = report;
  return (
    online === false || playing?.source === 'dudezid' || typeof playing?.metadata?.durationMs === 'number'
  );
}

const DEFAULT_CROSSFADE_S = 6;
const SHORTEST_CROSSFADE_S = 3;
const LONGEST_CROSSFADE_S = 12;

/** What devices accept; null when the zone has no setting. */
export function toRemoteCrossfade(crossfade: ZoneCrossfade | null | undefined): RemoteCrossfade | null {
  if (typeof crossfade?.enabled !== 'boolean') return null;
  const seconds = Math.round(crossfade.crossFadeDuration ?? NaN);
  const isUsable = Number.isFinite(seconds) && seconds >= SHORTEST_CROSSFADE_S;
  const durationS = isUsable ? Math.min(seconds, LONGEST_CROSSFADE_S) : DEFAULT_CROSSFADE_S;
  return { enabled: crossfade.enabled, durationS };
}
