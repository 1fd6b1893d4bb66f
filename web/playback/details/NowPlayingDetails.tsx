/*
 * Reads the current track and the head of the queue from the store and shows each in a card of its
 * own. The panel takes no props, so with `memo` it renders again when its store values or the
 * language change, not whenever its parent does. Without a track, the same layout holds a
 * placeholder, and the queue isn't shown.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { Track } from '../../core/tracks/trackTypes';
import { uiActions } from '../../core/ui/uiActions';
import { MusicIcon } from '../../kit/icons/mediaIcons';
import { ItemContextMenu } from '../../kit/menus/itemMenus';
import { EmptyState } from '../../kit/pageParts/EmptyState';
import { looksSame, selectCurrentTrack } from '../controls/controlSelectors';
import { TrackToggles } from '../likeBan/TrackToggles';
import { NowPlayingLayout } from '../rightPanel/NowPlayingLayout';
import { QueueSongRow } from '../queue/QueueSongRow';
import { nextTrack } from '../queue/queueOperations';
import { TrackMoreButton } from '../track/TrackMoreButton';
import './NowPlayingDetails.css';
import { PlayingNowCard } from './PlayingNowCard';

/** The playing track with a large cover, and the next one in the queue. */
export const NowPlayingDetails = memo(function NowPlayingDetails() {
  const { t } = useTranslation('playingBar');
  // With `looksSame` as the comparison, a new track object that it considers equal doesn't render
  // the panel again.
  const track = useAppSelector(selectCurrentTrack, looksSame);
  // When the music ends, the panel stays open and needs its close button.
  if (!track)
    return (
      <NowPlayingLayout title={t('Now playing')}>
        <EmptyState icon={<MusicIcon size={48} />} title={t('No song playing')} />
      </NowPlayingLayout>
    );
  return (
    <NowPlayingLayout title={track.title} extra={<TrackMoreButton size={18} />}>
      <div className="now-playing-details">
        <CurrentTrackCard song={track} />
        <NextInQueueCard />
      </div>
    </NowPlayingLayout>
  );
});

const CurrentTrackCard = ({ song }: { song: Track }) => (
  <ItemContextMenu item={song}>
    <div>
      <PlayingNowCard
        image={song.coverImage}
        title={song.title}
        subtitle={song.artistName}
        extra={<TrackToggles track={song} />}
      />
    </div>
  </ItemContextMenu>
);

function NextInQueueCard() {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  // The queue starts with the upcoming track, not the playing one. If it is empty, this is
  // undefined and the whole card disappears, including its button for opening the queue.
  const next = useAppSelector(({ player }) => player.queue[0]);
  if (!next) return null;
  // Activating the row skips to the next track instead of naming a song, which fits because the
  // row shows the first entry of the queue.
  return (
    <section className="now-playing-card">
      <header className="now-playing-card-header">
        <h3 className="playing-section-title">{t('Next in queue')}</h3>
        <button type="button" className="link-button" onClick={() => dispatch(uiActions.toggleQueue())}>
          {t('Open Queue')}
        </button>
      </header>
      <QueueSongRow song={next} onActivate={() => void dispatch(nextTrack())} />
    </section>
  );
}
