import i18next from 'i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import type { AppThunk } from '../../core/store/storeTypes';
import {
  showDeviceCommandError,
  showDeviceCommandSuccess,
  showErrorToast,
  showSuccessToast,
} from '../../core/toasts';
import { getZoneDeviceCapabilities } from '../../core/zones/deviceCapabilities';
import { setZoneMedia } from '../../core/zones/changeZone';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import type { Zone } from '../../core/zones/zoneTypes';
import type { PickedMedia } from './useAssignMedia';

/** Sets the media that a zone plays, and makes its device load them. Never rejects: the user sees errors. */
export const saveZoneMedia =
  (zone: Zone, { type, id, name }: PickedMedia): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    let answer;
    try {
      answer = await dispatch(setZoneMedia(zone.id, { type, id }, selectIsBrandAdmin(getState())));
    } catch (error) {
      logError('Failed to save the media of a zone:', error);
      showErrorToast(i18next.t('Failed to update default media', { ns: 'zones' }));
      return;
    }
    // The user has chosen other media meanwhile, so nothing was saved.
    if (answer === null) return;
    showSuccessToast(i18next.t('Default media set to {{mediaName}}', { ns: 'zones', mediaName: name }));
    if (isStreamingDeviceZone(zone) || answer?.hasStreamingDevice) void refreshDevice(zone);
  };

async function refreshDevice(zone: Zone) {
  try {
    await playerApi.sendZoneCommand(zone.id, { type: 'refresh_content', params: {} });
    // Devices without remote control take up to 80 seconds to react, so a message says that the command was sent.
    if (getZoneDeviceCapabilities(zone)?.remoteControls === false) showDeviceCommandSuccess();
  } catch {
    showDeviceCommandError();
  }
}
