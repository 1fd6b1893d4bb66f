import { Modal } from 'antd';
import { useEffect } from 'react';
import { useZonePolling } from '../playback/queue/useZonePolling';
import { useScheduleSlots } from '../playback/schedule/useScheduleSlots';
import { usePlayTimeTicker } from '../playback/reports/usePlayTimeTicker';
import { useRemoteDeviceSync } from '../playback/device/useRemoteDeviceSync';
import { useOfflineZone } from '../playback/start/useOfflineZone';
import { useAudioWarning } from './layout/useAudioWarning';

/** Background tasks of the player. They run on all pages of signed-in users, even if no player is visible. */
export function PlaybackSync() {
  usePlayTimeTicker();
  useRemoteDeviceSync();
  useZonePolling();
  useScheduleSlots();
  useOfflineZone();
  useAudioWarning();
  // Dialogs that were opened by a function are not part of this tree, so they are closed here after a sign-out.
  useEffect(() => () => Modal.destroyAll(), []);
  return null;
}
