import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { requirePermission } from '../../core/auth/permissions';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { useLabelPreferences } from '../../core/labels';
import type { AuthorizedMediaType, Zone } from '../../core/zones/zoneTypes';
import { assignMediaToZones } from '../../playback/playTo/playTo';

export type PickedMedia = { type: AuthorizedMediaType; id: string; name: string };

/** Lets several zones play the same media; answers whether they all do. */
export function useAssignMedia() {
  const { zoneLabelSingular, zoneLabelPlural } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);

  return async (zoneIds: readonly string[], media: PickedMedia, zones: readonly Zone[]) => {
    if (!requirePermission('zone:edit', () => {})) return false;
    const options = { zones, isBrandAdmin, mediaName: media.name, zoneLabelSingular, zoneLabelPlural };
    return assignMediaToZones(dispatch, zoneIds, media, options).then(
      () => true,
      () => false, // which the user has been told
    );
  };
}
