import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { requirePermission } from '../../core/auth/permissions';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { useLabelPreferences } from '../../core/labels';
import { logError } from '../../core/log';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import type { AuthorizedMediaType, Zone } from '../../core/zones/zoneTypes';
import { playMediaOnZones } from '../../playback/playTo/playMediaOnZones';

export type PickedMedia = { type: AuthorizedMediaType; id: string; name: string };

/** Lets several zones play the same media and says what became of it; answers whether they all do. */
export function useAssignMedia() {
  const { t, zoneLabelPlural } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);

  return async (zoneIds: readonly string[], { type, id, name }: PickedMedia, zones: readonly Zone[]) => {
    if (!requirePermission('zone:edit', () => {})) return false;
    try {
      await playMediaOnZones(dispatch, zoneIds, { type, id }, { zones, isBrandAdmin });
    } catch (error) {
      logError('Error updating zones:', error);
      showErrorToast(t('Failed to assign default media'));
      return false;
    }
    const done = { mediaName: name, count: zoneIds.length, zones: zoneLabelPlural };
    showSuccessToast(t('{{mediaName}} assigned to {{count}} zones', done));
    return true;
  };
}
