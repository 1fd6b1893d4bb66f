/*
 * Connects the zone chip of an item's page to the store. The availability hook supplies both the
 * numbers on the chip and the list of missing zones, and a click passes that list on to a modal
 * through the store.
 */
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { isGranted } from '../../core/auth/permissions';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { missingZonesModalActions } from '../../core/modals/missingZonesModalSlice';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AuthorizedMediaType } from '../../core/zones/zoneTypes';
import { useZoneAvailability, ZoneAvailabilityChip } from '../../playback/playTo/zoneAvailability';

type ItemZonesProps = {
  type: AuthorizedMediaType;
  item: { id: string; name: string; coverImage: string };
};

/**
 * Shows in how many zones an item may play. For users who may edit zones, a click lists the zones that may not play it.
 */
export function ItemZones({ type, item }: ItemZonesProps) {
  const dispatch = useAppDispatch();
  const { missingZones, isAllZones, count, total } = useZoneAvailability(item.id, type);
  // Brand admins qualify without the explicit permission.
  const canEditZones = useAppSelector(
    state => selectIsBrandAdmin(state) || isGranted(state.auth.user, 'zone:edit'),
  );
  // The modal gets the item's data with the action. `||` also replaces an empty cover string,
  // which `??` would keep.
  const showMissing = () =>
    dispatch(
      missingZonesModalActions.open({
        objectId: item.id,
        objectName: item.name,
        coverImage: item.coverImage || DEFAULT_COVER_IMAGE,
        type,
        missingZones,
      }),
    );
  // Users who may not edit zones get the same numbers, but no click handler.
  return (
    <ZoneAvailabilityChip
      isAllZones={isAllZones}
      count={count}
      total={total}
      onClick={canEditZones ? showMissing : undefined}
    />
  );
}
