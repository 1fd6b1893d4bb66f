import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../core/hooks';
import { selectIsTrackLiked } from '../../core/library/librarySelectors';
import { HeartIcon } from '../../kit/base/icons/actionIcons';
import type { IconProps } from '../../kit/base/icons/Icon';
import { MarkToggle, type TrackToggleProps } from './MarkToggle';

const LikedIcon = (props: IconProps) => <HeartIcon {...props} active />;

export function LikeToggle(props: TrackToggleProps) {
  const { t } = useTranslation('playlist');
  const isLiked = useAppSelector(state => selectIsTrackLiked(state, props.id));
  return (
    <MarkToggle
      {...props}
      isSet={isLiked}
      change={isLiked ? 'unlike' : 'like'}
      permission="track:like"
      icon={isLiked ? LikedIcon : HeartIcon}
      label={t(isLiked ? 'Remove from Liked Songs' : 'Add to Liked Songs')}
      savedText={t(isLiked ? 'Song removed from Liked Songs' : 'Song added to Liked Songs')}
      tooltipLayer={isLiked ? 1100 : 1200}
    />
  );
}
