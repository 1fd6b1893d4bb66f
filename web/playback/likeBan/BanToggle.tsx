import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../core/hooks';
import { selectIsTrackBanned } from '../../core/library/librarySelectors';
import { BanIcon, BannedIcon } from '../../kit/base/icons/actionIcons';
import { MarkToggle, type TrackToggleProps } from './MarkToggle';

export function BanToggle(props: TrackToggleProps) {
  const { t } = useTranslation('playlist');
  const isBanned = useAppSelector(state => selectIsTrackBanned(state, props.id));
  return (
    <MarkToggle
      {...props}
      isSet={isBanned}
      change={isBanned ? 'unban' : 'ban'}
      permission="track:ban"
      icon={isBanned ? BannedIcon : BanIcon}
      label={t(isBanned ? 'Remove from banned songs' : 'Add to banned songs')}
      savedText={t(isBanned ? 'Song removed from banned Songs' : 'Song added to banned Songs')}
      tooltipLayer={isBanned ? undefined : 1200}
    />
  );
}
