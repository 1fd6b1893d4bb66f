/*
 * Configures the shared `MarkToggle` as the like button, with `LIKE` for a track that isn't liked
 * yet and `UNLIKE` for one that is.
 */
import { selectIsTrackLiked } from '../../core/library/librarySelectors';
import { HeartIcon } from '../../kit/icons/actionIcons';
import type { IconProps } from '../../kit/icons/Icon';
import { MarkToggle, type TrackToggleProps } from './MarkToggle';

/**
 * `active` comes after the spread, so props passed by `MarkToggle` can't override it.
 */
const LikedIcon = (props: IconProps) => <HeartIcon {...props} active />;

const LIKE = {
  change: 'like',
  icon: HeartIcon,
  label: 'Add to Liked Songs',
  savedText: 'Song added to Liked Songs',
  tooltipLayer: 1200,
} as const;

const UNLIKE = {
  change: 'unlike',
  icon: LikedIcon,
  label: 'Remove from Liked Songs',
  savedText: 'Song removed from Liked Songs',
  tooltipLayer: 1100,
} as const;

export const LikeToggle = (props: TrackToggleProps) => (
  <MarkToggle {...props} permission="track:like" selectIsSet={selectIsTrackLiked} set={LIKE} lift={UNLIKE} />
);
