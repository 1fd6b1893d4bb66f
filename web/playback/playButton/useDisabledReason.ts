import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../core/store/hooks';
import { selectPauseLock } from '../controls/controlSelectors';
import { useLockReason } from '../controls/useLockReason';
import { isSongRefused, SONG_REFUSAL } from '../start/obstacleToasts';
import type { PlayRequest } from '../state/playerTypes';

/** Why media or a track can't be played or paused while a device plays the zone. */
export function useDisabledReason(request: PlayRequest, isCurrent: boolean): string | undefined {
  const { t } = useTranslation('playingBar');
  const lockReason = useLockReason(selectPauseLock);
  const isRefused = useAppSelector(state => isSongRefused(state, request));
  if (isCurrent) return lockReason;
  return isRefused ? t(SONG_REFUSAL) : undefined;
}
