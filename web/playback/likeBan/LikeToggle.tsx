import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../core/hooks';
import { selectIsTrackLiked } from '../../core/library/librarySelectors';
import { AddCircleIcon, CheckCircleIcon } from '../../kit/base/icons/actionIcons';
import { MarkToggle, type TrackToggleProps } from './MarkToggle';

export function LikeToggle(props: TrackToggleProps) {
  const { t } = useTranslation('playlist');
  const isLiked = useAppSelector(state => selectIsTrackLiked(state, props.id));
  return (
    <MarkToggle
      {...props}
      isSet={isLiked}
      change={isLiked ? 'unlike' : 'like'}
      permission="track:like"
      icon={isLiked ? CheckCircleIcon : AddCircleIcon}
      label={t(isLiked ? 'Remove from Liked Songs' : 'Add to Liked Songs')}
      savedText={t(isLiked ? 'Song removed from Liked Songs' : 'Song added to Liked Songs')}
      tooltipLayer={isLiked ? 1100 : 1200}
    />
  );
}
