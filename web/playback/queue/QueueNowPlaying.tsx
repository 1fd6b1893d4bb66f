/*
 * Renders the current track as one queue row under its own heading, or nothing when there is none.
 * The same menu opens from the wrapper around the row and from the button at its end, and
 * activating the row toggles playback.
 */
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { looksSame, selectCurrentTrack } from '../controls/controlSelectors';
import { playOrPause } from '../commands/systemCommands';
import { QueueItemMenu } from './QueueItemMenu';
import { QueueSongRow } from './QueueSongRow';
import { RowMenuButton } from './RowMenuButton';

export function QueueNowPlaying() {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  // Compared with looksSame instead of by reference, so a new object that it finds equal causes no
  // render.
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
            onActivate={() => void dispatch(playOrPause())}
            extra={<RowMenuButton track={track} />}
          />
        </div>
      </QueueItemMenu>
    </section>
  );
}
