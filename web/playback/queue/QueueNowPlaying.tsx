import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import type { AppThunk } from '../../core/storeTypes';
import { resumePlaying, setPause } from '../commandOperations';
import { looksSame, selectCurrentTrack } from '../controls/controlSelectors';
import { QueueItemMenu } from './QueueItemMenu';
import { QueueSongRow } from './QueueSongRow';
import { RowMenuButton } from './RowMenuButton';

export const togglePlaying = (): AppThunk => (dispatch, getState) =>
  void dispatch(getState().player.playing ? setPause() : resumePlaying());

export function QueueNowPlaying() {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  const track = useAppSelector(selectCurrentTrack, looksSame);
  if (!track) return null;
  return (
    <section>
      <h3 className="playing-section-title">{t('Now playing')}</h3>
      <QueueItemMenu track={track}>
        <div>
          <QueueSongRow
            song={track}
            isPlaying
            onActivate={() => dispatch(togglePlaying())}
            extra={<RowMenuButton track={track} />}
          />
        </div>
      </QueueItemMenu>
    </section>
  );
}
