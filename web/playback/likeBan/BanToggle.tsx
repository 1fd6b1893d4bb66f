/*
 * Configures the shared `MarkToggle` as the ban button: `BAN` applies while the track isn't
 * banned, `UNBAN` while it is. Permission checks, saving and toasts all happen in `MarkToggle`;
 * the labels here are translation keys.
 */
import { selectIsTrackBanned } from '../../core/library/librarySelectors';
import { BanIcon, BannedIcon } from '../../kit/icons/actionIcons';
import { MarkToggle, type TrackToggleProps } from './MarkToggle';

const BAN = {
  change: 'ban',
  icon: BanIcon,
  label: 'Add to banned songs',
  savedText: 'Song added to banned Songs',
  tooltipLayer: 1200,
} as const;

const UNBAN = {
  change: 'unban',
  icon: BannedIcon,
  label: 'Remove from banned songs',
  savedText: 'Song removed from banned Songs',
} as const;

export const BanToggle = (props: TrackToggleProps) => (
  <MarkToggle {...props} permission="track:ban" selectIsSet={selectIsTrackBanned} set={BAN} lift={UNBAN} />
);
