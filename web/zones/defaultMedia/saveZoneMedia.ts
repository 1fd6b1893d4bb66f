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
import { editZones } from '../../core/zones/editZones';
import { buildAuthorizationPatch, isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { fetchUserZones } from '../../core/zones/zonesOperations';
import type { Zone } from '../../core/zones/zoneTypes';
import type { PickedMedia } from './useAssignMedia';

/** Gives one zone its media, and tells the user and the zone's device. Never fails. */
export const saveZoneMedia =
  (zone: Zone, { type, id, name }: PickedMedia): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const isBrandAdmin = selectIsBrandAdmin(getState());
    const [outcome] = await dispatch(
      // A brand admin's zones may play whatever they are given.
      editZones([zone.id], held => ({
        mediaToPlay: { type, id },
        ...(isBrandAdmin && buildAuthorizationPatch(held, type, id)),
      })),
    ).catch((reason: unknown) => [{ status: 'rejected' as const, reason }]);
    if (outcome?.status !== 'fulfilled') {
      logError('Failed to save the media of a zone:', outcome?.reason);
      showErrorToast(i18next.t('Failed to update default media', { ns: 'zones' }));
      return;
    }
    showSuccessToast(i18next.t('Default media set to {{mediaName}}', { ns: 'zones', mediaName: name }));
    if (isStreamingDeviceZone(zone) || outcome.value?.hasStreamingDevice) await refreshDevice(zone);
    void dispatch(fetchUserZones());
  };

async function refreshDevice(zone: Zone) {
  try {
    await playerApi.sendZoneCommand(zone.id, { type: 'refresh_content', params: {} });
    // Devices that can be steered change at once.
    if (getZoneDeviceCapabilities(zone)?.remoteControls === false) showDeviceCommandSuccess();
  } catch {
    showDeviceCommandError();
  }
}
