import i18next from 'i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { inOrder } from '../../core/inOrder';
import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import type { AppThunk } from '../../core/storeTypes';
import {
  showDeviceCommandError,
  showDeviceCommandSuccess,
  showErrorToast,
  showSuccessToast,
} from '../../core/toasts';
import { getZoneDeviceCapabilities } from '../../core/zones/deviceCapabilities';
import { buildAuthorizationPatch, isStreamingDeviceZone } from '../../core/zones/zoneRules';
import type { AuthorizedMediaType, Zone } from '../../core/zones/zoneTypes';
import { updateZoneMediaToPlay } from '../../core/zones/zonesActions';
import { zonesApi } from '../../core/zones/zonesApi';
import { fetchUserZones } from '../../core/zones/zonesOperations';
import { selectSavedZone } from '../../core/zones/zonesSelectors';

type Media = { type: AuthorizedMediaType; id: string; name: string };

/** Gives one zone its media, and tells the user and the zone's device. Never fails. */
export const saveZoneMedia =
  (zone: Zone, { type, id, name }: Media): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const context = { type, id };
    let hasDevice = isStreamingDeviceZone(zone);
    try {
      const saved = await inOrder(`authorizations of ${zone.id}`, () => {
        const held = selectSavedZone(getState(), zone.id) ?? zone;
        // A brand admin's zones may play whatever they are given.
        const allowed = selectIsBrandAdmin(getState()) && buildAuthorizationPatch(held, type, id);
        return zonesApi.editZone(zone.id, { mediaToPlay: context, ...allowed });
      });
      hasDevice ||= Boolean(saved.hasStreamingDevice);
    } catch (error) {
      logError('Failed to save the media of a zone:', error);
      showErrorToast(i18next.t('Failed to update default media', { ns: 'zones' }));
      return;
    }
    dispatch(updateZoneMediaToPlay({ id: zone.id, context }));
    showSuccessToast(i18next.t('Default media set to {{mediaName}}', { ns: 'zones', mediaName: name }));
    if (hasDevice) await refreshDevice(zone);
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
