import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { requirePermission } from '../../core/auth/permissions';
import { useLabelPreferences } from '../../core/labels';
import { followProgress, useProgress } from '../../core/requests/progress';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AuthorizedMediaType, Zone } from '../../core/zones/zoneTypes';
import { assignMediaToZones } from '../../playback/playTo/playTo';

export type PickedMedia = { type: AuthorizedMediaType; id: string; name: string };

/**
 * Makes several zones play the same media. `place` identifies the button, which shows the progress even if the user has
 * left its page and come back.
 */
export function useAssignMedia(place: string) {
  const { zoneLabelSingular, zoneLabelPlural } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const job = `default media of ${place}`;

  /** Resolves to whether all zones play the media. */
  const assign = async (zoneIds: readonly string[], media: PickedMedia, zones: readonly Zone[]) => {
    if (!requirePermission('zone:edit')) return false;
    const options = { zones, isBrandAdmin, mediaName: media.name, zoneLabelSingular, zoneLabelPlural };
    return followProgress(job, zoneIds.length, onZoneSettled =>
      assignMediaToZones(dispatch, zoneIds, media, { ...options, onZoneSettled }),
    ).then(
      () => true,
      () => false, // `assignMediaToZones` has shown the error
    );
  };
  return { assign, progress: useProgress(job) };
}
