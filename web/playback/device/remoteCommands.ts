import type { UnknownAction } from '@reduxjs/toolkit';
import i18next from 'i18next';
import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import type { AppThunk } from '../../core/store/storeTypes';
import { showDeviceCommandError, showWarningToast } from '../../core/toasts';
import { trackFromDevicePlaying } from '../../core/zones/deviceTracks';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { fetchZoneById } from '../../core/zones/zonesOperations';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { Zone, ZoneCommand } from '../../core/zones/zoneTypes';
import {
  applyPause,
  applyResumePlaying,
  setRemoteDeviceTransitioning,
  syncCurrentTrackFromZone,
} from '../state/playerChanges';
import { type DeviceSetting, endRemoteCommandGuards, startRemoteCommandGuard } from './commandGuard';
import {
  remoteSupportsCommand,
  selectIsDeviceOnline,
  selectRemoteCapabilities,
} from '../state/playerSelectors';

/** Sends a command to a zone's device. If that fails, shows an error message and rejects. */
export async function sendRemoteCommand(zoneId: string, command: ZoneCommand): Promise<void> {
  try {
    await playerApi.sendZoneCommand(zoneId, command);
  } catch (error) {
    showDeviceCommandError();
    throw error;
  }
}

/** Shows the music of the zone's record, but always as paused while the device is offline. */
const applyZoneSnapshot =
  (zone: Zone): AppThunk =>
  (dispatch, getState) => {
    const { playing, isStreaming, mediaToPlay } = zone;
    const isAway = selectIsDeviceOnline(getState(), zone) === false;
    const current = trackFromDevicePlaying(playing);
    dispatch(syncCurrentTrackFromZone({ current, playing: isStreaming && !isAway, mediaToPlay }));
  };

export const refreshRemoteZonePlayback =
  (zoneId: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    try {
      const zone = await dispatch(fetchZoneById(zoneId)).unwrap();
      // If the zone has lost its device, the page plays its music.
      if (selectCurrentZone(getState())?.id === zoneId && isStreamingDeviceZone(zone))
        dispatch(applyZoneSnapshot(zone));
    } catch (error) {
      logError('Failed to refresh remote zone playback state:', error);
    }
  };

/** Shows the change at once and sends the command. If the device refuses, `wayBack` restores what was shown before. */
export const controlDevice =
  (
    setting: DeviceSetting,
    command: ZoneCommand,
    change: UnknownAction,
    wayBack: UnknownAction,
  ): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const zone = selectCurrentZone(getState());
    if (!zone) return;
    if (!remoteSupportsCommand(getState(), command.type)) {
      showWarningToast(i18next.t('Steered on the device itself', { ns: 'controls' }));
      return;
    }
    startRemoteCommandGuard(setting);
    dispatch(change);
    try {
      await sendRemoteCommand(zone.id, command);
    } catch (error) {
      if (selectCurrentZone(getState())?.id === zone.id) {
        endRemoteCommandGuards();
        dispatch(wayBack);
      }
      throw error;
    }
  };

/** Tells the device to skip. The page shows the new track once the device has reported it. */
export const moveOnDevice =
  (type: 'next' | 'previous'): AppThunk<Promise<undefined>> =>
  async (dispatch, getState) => {
    const zone = selectCurrentZone(getState());
    if (!zone || !remoteSupportsCommand(getState(), type)) return;
    dispatch(setRemoteDeviceTransitioning(true));
    const wayBack = getState().player.playing ? applyResumePlaying() : applyPause();
    try {
      // A paused device starts to play when it skips.
      await dispatch(controlDevice('playing', { type, params: {} }, applyResumePlaying(), wayBack));
    } catch (error) {
      dispatch(setRemoteDeviceTransitioning(false));
      throw error;
    }
    if (!selectRemoteCapabilities(getState())?.liveStatus) await dispatch(refreshRemoteZonePlayback(zone.id));
  };
