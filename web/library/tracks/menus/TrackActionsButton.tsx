import { Tooltip } from '../../../kit/hints/Tooltip';
import { MoreIcon } from '../../../kit/icons/actionIcons';
import { SongMenu, type SongMenuProps } from './SongMenu';

type TrackActionsButtonProps = SongMenuProps & {
  label: string;
  /** The row has not been hovered or focused yet, so the button has no icon. */
  isUntouched: boolean;
};

/** The button with three dots of a row. */
export const TrackActionsButton = ({ label, isUntouched, ...menu }: TrackActionsButtonProps) => (
  <SongMenu {...menu} trigger={['click']}>
    <Tooltip title={label}>
      <button type="button" className="song-more" aria-label={label} aria-haspopup="menu">
        {!isUntouched && <MoreIcon size={20} />}
      </button>
    </Tooltip>
  </SongMenu>
);
