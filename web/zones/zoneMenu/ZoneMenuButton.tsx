import { useIsOffline } from '../../core/service/network';
import type { Zone } from '../../core/zones/zoneTypes';
import { IconButton } from '../../kit/buttons/IconButton';
import { MoreIcon } from '../../kit/icons/actionIcons';
import { ZoneActionsMenu } from './ZoneActionsMenu';

type ZoneMenuButtonProps = {
  zone: Zone;
  /** Start of the accessible name. The zone's name follows. */
  label: string;
  hideManageZone?: boolean;
  /** Size of the icon, in pixels. */
  size?: number;
};

/** The button with three dots that opens a zone's menu. Not rendered while the page is offline. */
export function ZoneMenuButton({ zone, label, hideManageZone, size = 20 }: ZoneMenuButtonProps) {
  const isOffline = useIsOffline();
  if (isOffline) return null;
  return (
    <ZoneActionsMenu zone={zone} trigger={['click']} hideManageZone={hideManageZone}>
      <IconButton label={`${label} ${zone.name}`} icon={<MoreIcon size={size} />} />
    </ZoneActionsMenu>
  );
}
