/*
 * Shows in how many zones an item may play, as a small chip on its card. The numbers come ready in
 * `status`, and a click by a user who may edit zones hands the missing ones to a dialog through
 * the store.
 */
import type { MouseEvent } from 'react';
import { useHasPermission } from '../core/auth/permissions';
import { useLabelPreferences } from '../core/labels';
import { missingZonesModalActions } from '../core/modals/missingZonesModalSlice';
import { useAppDispatch } from '../core/store/hooks';
import type { AuthorizedMediaType } from '../core/zones/zoneTypes';
import type { ZoneAvailability } from '../playback/playTo/zoneAvailability';
import { TagChip } from '../kit/chips/TagChip';

export type ZoneAvailabilityStatus = Omit<ZoneAvailability, 'loading'> & {
  type: AuthorizedMediaType;
  objectId: string;
};

type ZoneStatusChipProps = { status: ZoneAvailabilityStatus; title: string; image?: string };

/** "2/5": the item may play in two of five zones. For users who may edit zones, a click lists the other three. */
export function ZoneStatusChip({ status, title, image }: ZoneStatusChipProps) {
  const { tLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const canEditZones = useHasPermission('zone:edit');
  const { type, objectId, count, total, missingZones } = status;
  const openZones = (event: MouseEvent) => {
    // Without this the click would go on to the card and open the item's page behind the dialog.
    // Users without the permission get no handler, so for them the click does reach the card.
    event.stopPropagation();
    dispatch(
      missingZonesModalActions.open({ type, objectId, objectName: title, coverImage: image, missingZones }),
    );
  };
  const explanation = tLabel('Available in', { ns: 'zones', allowed: count, total });
  // An item that may play in no zone stands out in the accent colour. With 1 or more the chip is a
  // translucent grey.
  const colors =
    count === 0
      ? { color: 'var(--accent-hover)', textColor: 'var(--on-accent)', className: 'is-opaque' }
      : { color: 'rgba(131, 131, 131, 0.65)', borderColor: 'rgba(255, 255, 255, 0.2)' };
  return (
    <TagChip
      size="small"
      text={`${count}/${total}`}
      tooltip={explanation}
      ariaLabel={explanation}
      onClick={canEditZones ? openZones : undefined}
      {...colors}
    />
  );
}
