import type { ReactNode } from 'react';
import { useIsOffline } from '../../core/service/network';
import type { Zone } from '../../core/zones/zoneTypes';
import { ActionMenuDropdown } from '../../kit/menus/ActionMenuDropdown';
import { ZoneMenuEntries } from './ZoneMenuEntries';

type ZoneActionsMenuProps = {
  zone: Zone;
  trigger: ('click' | 'contextMenu')[];
  /** For menus on the zone's own page. */
  hideManageZone?: boolean;
  /** A single element, which opens the menu. */
  children: ReactNode;
};

/** The menu of a zone. It doesn't open while the page is offline. */
export function ZoneActionsMenu({ zone, trigger, hideManageZone = false, children }: ZoneActionsMenuProps) {
  const isOffline = useIsOffline();
  return (
    <ActionMenuDropdown
      trigger={isOffline ? [] : trigger}
      placement={trigger.includes('click') ? 'bottomRight' : 'bottomLeft'}
      items={show => (
        <ZoneMenuEntries zone={zone} hideManageZone={hideManageZone}>
          {show}
        </ZoneMenuEntries>
      )}
    >
      {children}
    </ActionMenuDropdown>
  );
}
