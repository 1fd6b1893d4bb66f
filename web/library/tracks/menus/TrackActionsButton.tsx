import { Tooltip } from '../../../kit/hints/Tooltip';
import { MoreIcon } from '../../../kit/icons/actionIcons';
import { SongMenu, type SongMenuProps } from './SongMenu';

type TrackActionsButtonProps = SongMenuProps & {
  label: string;
  /** The row has not been hovered or focused yet, so the button has no icon. */
  isUntouched: boolean;
};

/** A row's button with three dots, which opens the track's menu. */
export const TrackActionsButton = ({ label, isUntouched, ...menu }: TrackActionsButtonProps) => (
  <SongMenu {...menu} trigger={['click']}>
    <Tooltip title={label}>
      <button type="button" className="song-more" aria-label={label} aria-haspopup="menu">
        {!isUntouched && <MoreIcon size={20} />}
      </button>
    </Tooltip>
  </SongMenu>
);
