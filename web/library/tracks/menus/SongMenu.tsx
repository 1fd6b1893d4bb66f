import { TrackEntries } from './TrackActionsMenu';
import { TrackMenuDropdown } from './TrackMenuDropdown';
import type { MenuOpener, SelectionMenuProps } from './trackMenuTypes';
import { SelectionEntries } from './TrackSelectionMenu';

/**
 * The menu of a row: that of its track, or of all selected ones while there are several. One element for both,
 * so that a selection doesn't draw every row from scratch.
 */
export const SongMenu = ({
  trigger,
  children,
  selectedTrackIds = [],
  items,
  ...track
}: Partial<SelectionMenuProps> & Pick<SelectionMenuProps, 'track'> & MenuOpener) => (
  <TrackMenuDropdown
    trigger={trigger}
    entries={show =>
      selectedTrackIds.length > 1 ? (
        <SelectionEntries {...track} selectedTrackIds={selectedTrackIds} items={items}>
          {show}
        </SelectionEntries>
      ) : (
        <TrackEntries {...track}>{show}</TrackEntries>
      )
    }
  >
    {children}
  </TrackMenuDropdown>
);
