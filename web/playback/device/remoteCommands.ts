import type { UnknownAction } from '@reduxjs/toolkit';
import i18next from 'i18next';
import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import { startLatest } from '../../core/requests/latest';
import type { RootState } from '../../core/store/rootState';
import type { AppThunk } from '../../core/store/storeTypes';
import { showDeviceCommandError, showWarningToast } from '../../core/toasts';
import { invalidateDeviceStatus } from '../../core/zones/deviceStatus';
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
import { type DeviceSetting, startRemoteCommandGuard } from './commandGuard';
import {
  remoteSupportsCommand,
  selectIsDeviceOnline,
  selectRemoteCapabilities,
} from '../state/playerSelectors';

/** The user is told of a refusal; it is still passed on. */
export async function sendRemoteCommand(zoneId: string, command: ZoneCommand): Promise<void> {
  try {
    await playerApi.sendZoneCommand(zoneId, command);
  } catch (error) {
    showDeviceCommandError();
    throw error;
  }
}

/** What a zone's own record says about its music; whether its device is there, the device itself knows better. */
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
      // Without its device the zone is played by whoever presses Play.
      if (selectCurrentZone(getState())?.id === zoneId && isStreamingDeviceZone(zone))
        dispatch(applyZoneSnapshot(zone));
    } catch (error) {
      logError('Failed to refresh remote zone playback state:', error);
    }
  };

/** Something of a device that is steered from here. `restore` brings back what a state shows of it. */
export type Setting = { name: DeviceSetting; restore: (state: RootState) => UnknownAction[] };

/**
 * By setting: what leads back to the state that the device last agreed to, while answers are open. They may
 * come out of order, so `since` tells with which command that was.
 */
const agreed = new Map<string, { since: number; wayBack: UnknownAction[] }>();
let commandsSent = 0;

/** Shows the change at once and tells the device; a refusal takes back only what nothing later replaced. */
export const steerDevice =
  (setting: Setting, command: ZoneCommand, change: UnknownAction[]): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const zone = selectCurrentZone(getState());
    if (!zone) return;
    if (!remoteSupportsCommand(getState(), command.type)) {
      showWarningToast(i18next.t('Steered on the device itself', { ns: 'controls' }));
      return;
    }
    const key = `${setting.name} of ${zone.id}`;
    const isLatest = startLatest(key);
    const since = (commandsSent += 1);
    startRemoteCommandGuard(setting.name);
    if (!agreed.has(key)) agreed.set(key, { since, wayBack: setting.restore(getState()) });
    change.forEach(dispatch);
    const changed = { since, wayBack: setting.restore(getState()) };
    try {
      await sendRemoteCommand(zone.id, command);
      const held = agreed.get(key);
      if (isLatest()) agreed.delete(key);
      else if (held && held.since <= since) agreed.set(key, changed);
    } catch (error) {
      if (isLatest()) {
        const { wayBack } = agreed.get(key) ?? changed;
        agreed.delete(key);
        if (selectCurrentZone(getState())?.id === zone.id) wayBack.forEach(dispatch);
      }
      throw error;
    }
  };

export const PLAYING: Setting = {
  name: 'playing',
  restore: ({ player }) => [player.playing ? applyResumePlaying() : applyPause()],
};

/** The device of the current zone skips by itself; the page learns of the track from its reports. */
export const moveOnDevice =
  (type: 'next' | 'previous'): AppThunk<Promise<undefined>> =>
  async (dispatch, getState) => {
    const zone = selectCurrentZone(getState());
    if (!zone || !remoteSupportsCommand(getState(), type)) return;
    invalidateDeviceStatus(zone.id);
    dispatch(setRemoteDeviceTransitioning(true));
    try {
      // One that was paused plays on with the other track.
      await dispatch(steerDevice(PLAYING, { type, params: {} }, [applyResumePlaying()]));
    } catch (error) {
      dispatch(setRemoteDeviceTransitioning(false));
      throw error;
    }
    if (!selectRemoteCapabilities(getState())?.liveStatus) await dispatch(refreshRemoteZonePlayback(zone.id));
  };
