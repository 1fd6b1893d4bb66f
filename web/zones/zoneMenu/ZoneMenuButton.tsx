import { useIsOffline } from '../../core/service/network';
import type { Zone } from '../../core/zones/zoneTypes';
import { IconButton } from '../../kit/buttons/IconButton';
import { MoreIcon } from '../../kit/icons/actionIcons';
import { ZoneActionsMenu } from './ZoneActionsMenu';

type ZoneMenuButtonProps = {
  zone: Zone;
  /** What the zone's name is put behind. */
  label: string;
  hideManageZone?: boolean;
  /** Of the glyph. */
  size?: number;
};

/** The button with three dots; without a network there is nothing to do. */
export function ZoneMenuButton({ zone, label, hideManageZone, size = 20 }: ZoneMenuButtonProps) {
  const isOffline = useIsOffline();
  if (isOffline) return null;
  return (
    <ZoneActionsMenu zone={zone} trigger={['click']} hideManageZone={hideManageZone}>
      <IconButton label={`${label} ${zone.name}`} icon={<MoreIcon size={size} />} />
    </ZoneActionsMenu>
  );
}
