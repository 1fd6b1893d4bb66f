import { useNextTrackForCast } from '../playback/useNextTrackForCast';
import { usePlayTimeTicker } from '../playback/usePlayTimeTicker';
import { useRemoteDeviceSync } from '../playback/useRemoteDeviceSync';

/** Goes on whichever page is open, also on those without a playing bar. */
export function PlaybackSync() {
  usePlayTimeTicker();
  useRemoteDeviceSync();
  useNextTrackForCast();
  return null;
}
