import { MoreButton, type MoreButtonProps } from './MoreButton';
import { TrackActionsMenu } from './TrackActionsMenu';
import type { MenuOpener, SelectionMenuProps, TrackMenuProps } from './trackMenuTypes';
import { TrackSelectionMenu } from './TrackSelectionMenu';

/** The button with three dots. Rows and cards below it have no part in its press. */
export const TrackActionsButton = (menu: TrackMenuProps & Omit<MoreButtonProps, 'track'>) => {
  const { className, size, ...track } = menu;
  return (
    <TrackActionsMenu {...track} trigger={['click']}>
      <MoreButton track={menu.track} className={className} size={size} />
    </TrackActionsMenu>
  );
};

/** The same for all selected tracks. */
export const TrackSelectionActions = ({
  trigger = ['click'],
  children,
  className,
  size,
  ...menu
}: SelectionMenuProps & Partial<MenuOpener> & Omit<MoreButtonProps, 'track'>) => (
  <TrackSelectionMenu {...menu} trigger={trigger}>
    {children ?? <MoreButton track={menu.track} className={className} size={size} />}
  </TrackSelectionMenu>
);
