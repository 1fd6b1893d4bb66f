import { Modal } from 'antd';
import { useEffect } from 'react';
import { useZonePolling } from '../playback/queue/useZonePolling';
import { useScheduleSlots } from '../playback/schedule/useScheduleSlots';
import { usePlayTimeTicker } from '../playback/reports/usePlayTimeTicker';
import { useRemoteDeviceSync } from '../playback/device/useRemoteDeviceSync';
import { useOfflineZone } from '../playback/start/useOfflineZone';
import { useAudioWarning } from './layout/useAudioWarning';

/** Goes on whichever page is open, also on those without a playing bar. */
export function PlaybackSync() {
  usePlayTimeTicker();
  useRemoteDeviceSync();
  useZonePolling();
  useScheduleSlots();
  useOfflineZone();
  useAudioWarning();
  // Questions stand beside the frame, and end with it.
  useEffect(() => () => Modal.destroyAll(), []);
  return null;
}
