import { useTranslation } from 'react-i18next';
import { useIsOffline } from '../../core/service/network';
import { useAppSelector } from '../../core/store/hooks';
import { TagChip } from '../../kit/chips/TagChip';

/** Explains beside the current track why no music plays. */
export function OfflineNote() {
  const { t } = useTranslation('playingBar');
  const isOffline = useIsOffline();
  const isStalled = useAppSelector(({ player }) => player.playing && player.isStalled);
  return isStalled && isOffline ? <TagChip size="tiny" text={t('Offline')} /> : null;
}
