import type { ReactNode } from 'react';
import { isOffline } from '../../../core/network';
import { ActionMenuDropdown, type ShowMenu } from '../../../kit/base/menus/ActionMenuDropdown';
import type { MenuOpener } from './trackMenuTypes';

const isOnline = () => !isOffline();

/** Opens a menu of tracks, as long as there is a network to do something with them. */
export const TrackMenuDropdown = ({
  trigger,
  entries,
  children,
}: MenuOpener & { entries: (show: ShowMenu) => ReactNode }) => (
  <ActionMenuDropdown trigger={trigger} canOpen={isOnline} items={(show, isOpen) => isOpen && entries(show)}>
    {children}
  </ActionMenuDropdown>
);
