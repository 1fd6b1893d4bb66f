/*
 * Asks the user to confirm before a zone's streaming device is unlinked or the zone is deleted.
 * The hook returns one function for each dialog; the dialog's `onOk` then runs `unlink` or
 * `remove`, which send the request. Before a deletion, the payer is looked up, because the warning
 * depends on the payer's subscription level.
 */
import { useNavigate } from 'react-router';
import { selectUser } from '../../core/auth/authSelectors';
import { isStoreBuild } from '../../core/config';
import { useLabelPreferences } from '../../core/labels';
import { logError } from '../../core/log';
import { locationsPath } from '../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showGeneralError, showSuccessToast } from '../../core/toasts';
import { deleteZone, unlinkZoneStreamingDevice } from '../../core/zones/zonesOperations';
import type { Zone } from '../../core/zones/zoneTypes';
import { showConfirmModal } from '../../kit/dialogs/showConfirmModal';
import { deviceDisplayName } from '../../playback/device/deviceLabels';
import { RichText } from '../../texts/RichText';
import { startZoneDialog, useFindPayer } from '../newZone/useFindPayer';
import { paysForZones } from '../newZone/ZoneImpact';

/** Opens dialogs that unlink a zone's device or delete the zone. `leavesPage`: the user is on the zone's own page. */
export function useZoneDialogs(zone: Zone, { leavesPage }: { leavesPage: boolean }) {
  const { t, tLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const user = useAppSelector(selectUser);
  const findPayer = useFindPayer();
  const answers = { okText: t('Yes, continue'), cancelText: t('Cancel', { ns: 'account' }) };

  const unlink = async () => {
    try {
      await dispatch(unlinkZoneStreamingDevice({ zoneId: zone.id })).unwrap();
      showSuccessToast(t('Streaming device unlinked successfully'));
    } catch (error) {
      logError('Error unlinking streaming device:', error);
      showErrorToast(t('Failed to unlink streaming device'));
      // Thrown again after the toast, so that the promise given to `onOk` rejects and the dialog
      // doesn't take the failure for a success.
      throw error;
    }
  };
  const remove = async () => {
    try {
      await dispatch(deleteZone({ zoneId: zone.id })).unwrap();
      // Runs after `unwrap`, so a failed deletion leaves the user on the page. After a successful
      // one, the page's zone no longer exists.
      if (leavesPage) void navigate(locationsPath(user?.labelPreferences));
    } catch (error) {
      logError('Error deleting zone:', error);
      showGeneralError();
      throw error;
    }
  };

  return {
    askToUnlink() {
      startZoneDialog();
      // `streamingDevice` isn't necessarily an object; any other value has no name to show and
      // becomes null.
      const linked = typeof zone.streamingDevice === 'object' ? zone.streamingDevice : null;
      // `device` is preferred to the linked record. If no name results, the dialog uses the
      // sentence without one.
      const deviceName = deviceDisplayName(zone.device ?? linked);
      showConfirmModal({
        ...answers,
        title: t('Unlink streaming device'),
        content: deviceName ? (
          <RichText
            ns="locations"
            textKey="Are you sure you want to unlink <bold>{{deviceName}}</bold> from this zone? Music will no longer stream to that device. You can still listen from this site or the mobile app."
            values={{ deviceName }}
            tags={{ bold: <strong /> }}
          />
        ) : (
          t(
            'Are you sure you want to unlink the streaming device from this zone? Music will no longer stream to that device. You can still listen from this site or the mobile app.',
          )
        ),
        okButton: { danger: true, type: 'default' },
        onOk: unlink,
      });
    },

    async askToDelete() {
      // If the lookup fails, the error is shown and `payer` is undefined, so no dialog opens and
      // nothing can be deleted.
      const payer = await findPayer().catch(showGeneralError);
      if (!payer) return;
      const { level } = payer;
      // Without a paid level there is no subscription to warn about. In a store build the
      // subscription isn't mentioned at any level.
      const isFree = isStoreBuild() || !level || level === 'none';
      // With level 'none' the text ends at "cannot be undone". With a paid level, `paysForZones`
      // decides whether it names the user's own subscription or that of the location.
      const loss = isFree
        ? 'This action cannot be undone.'
        : paysForZones(level, user)
          ? 'This action cannot be undone and will impact your subscription.'
          : 'This action cannot be undone and will impact the subscription of the location.';
      showConfirmModal({
        ...answers,
        title: tLabel('Delete zone'),
        content: tLabel(`Are you sure you want to delete this zone? ${loss}`),
        onOk: remove,
      });
    },
  };
}
