import { useNextTrackForCast } from '../playback/cast/useNextTrackForCast';
import { usePlayTimeTicker } from '../playback/reports/usePlayTimeTicker';
import { useRemoteDeviceSync } from '../playback/device/useRemoteDeviceSync';

/** Goes on whichever page is open, also on those without a playing bar. */
export function PlaybackSync() {
  usePlayTimeTicker();
  useRemoteDeviceSync();
  useNextTrackForCast();
  return null;
}
