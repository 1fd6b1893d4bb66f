import type { ReactNode } from 'react';
import { isOffline } from '../../../core/service/network';
import { ActionMenuDropdown } from '../../../kit/menus/ActionMenuDropdown';
import { TrackActionsMenu } from './TrackActionsMenu';
import type { SelectionMenuProps } from './trackMenuTypes';
import { TrackSelectionMenu } from './TrackSelectionMenu';

export type SongMenuProps = Partial<SelectionMenuProps> & Pick<SelectionMenuProps, 'track'>;

type MenuOpener = {
  trigger?: ('click' | 'contextMenu')[];
  /** One element. */
  children: ReactNode;
};

const isOnline = () => !isOffline();

/**
 * The menu of a row. If the row is one of several selected ones, the menu is for all of them. Both menus are inside the
 * same component, so that a selection doesn't remount every row.
 */
export const SongMenu = ({
  trigger,
  children,
  selectedTrackIds = [],
  items,
  ...track
}: SongMenuProps & MenuOpener) => (
  <ActionMenuDropdown
    trigger={trigger}
    canOpen={isOnline}
    items={(show, isOpen) => {
      if (!isOpen) return null;
      const isOneOfSeveral = selectedTrackIds.length > 1 && selectedTrackIds.includes(track.track.id);
      if (!isOneOfSeveral) return <TrackActionsMenu {...track}>{show}</TrackActionsMenu>;
      return (
        <TrackSelectionMenu {...track} selectedTrackIds={selectedTrackIds} items={items}>
          {show}
        </TrackSelectionMenu>
      );
    }}
  >
    {children}
  </ActionMenuDropdown>
);
