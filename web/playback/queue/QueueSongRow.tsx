/*
 * Draws a track with its cover, texts and badges, and turns gestures into calls of onActivate.
 * Where playsOnTap() is true, one click on the row activates it; elsewhere that takes a double
 * click. The cover button needs one click in both cases.
 */
import type { MouseEvent, ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ANCHOR_CLASSES } from '../../core/pages/anchors';
import { useAppSelector } from '../../core/store/hooks';
import type { Track } from '../../core/tracks/trackTypes';
import { PauseIcon, PlayIcon } from '../../kit/icons/playerIcons';
import { PlayingBars } from '../../kit/icons/PlayingBars';
import { ExplicitBadge, InstrumentalBadge } from '../../kit/chips/trackBadges';
import { playsOnTap } from '../../kit/screen/playsOnTap';
import { TrackCover } from '../track/TrackCover';
import './QueueSongRow.css';

type QueueSongRowProps = {
  song: Track;
  /** The track is the current one, even if it is paused. */
  isPlaying?: boolean;
  /** Plays or pauses the track. */
  onActivate: () => void;
  /** Rendered at the end of the row. */
  extra?: ReactNode;
};

export function QueueSongRow({ song, isPlaying = false, onActivate, extra }: QueueSongRowProps) {
  const { t } = useTranslation('playlist');
  // Yields a constant false for rows that aren't current, so starting or pausing the player
  // doesn't make them render through this subscription.
  const isSounding = useAppSelector(({ player }) => isPlaying && player.playing);
  const Glyph = isSounding ? PauseIcon : PlayIcon;

  const doubleClick = ({ detail }: MouseEvent) => {
    // A double click with the mouse reports a detail of 2, a dispatched event without a count
    // reports 0. The latter activates the row even where a tap plays. A real one is ignored there,
    // because its single clicks have already called onActivate.
    const isFromKeyboard = detail === 0;
    if (isFromKeyboard || !playsOnTap()) onActivate();
  };
  return (
    <div
      role="presentation"
      className={ANCHOR_CLASSES.queueSong}
      onClick={() => playsOnTap() && onActivate()}
      onDoubleClick={doubleClick}
    >
      <TrackCover src={song.coverImage} className="queue-song-image-container" isCurrent={isPlaying}>
        <button
          type="button"
          className="track-cover-button queue-song-overlay"
          aria-label={`${t(isSounding ? 'Pause' : 'Play')} ${song.title}`}
          onClick={event => {
            // Otherwise the click would also reach the row, and where a tap plays, onActivate
            // would run twice: a pause would be undone at once.
            event.stopPropagation();
            onActivate();
          }}
        >
          <Glyph size={18} />
        </button>
      </TrackCover>
      <div className="queue-song-text">
        <div className={`song-title ${isPlaying ? 'active' : ''}`} title={song.title}>
          {song.title}
        </div>
        <div className="song-artist">
          {song.isExplicit && <ExplicitBadge />}
          {song.isInstrumental && <InstrumentalBadge />}
          <span title={song.artistName}>{song.artistName}</span>
        </div>
      </div>
      {isSounding && <PlayingBars />}
      {extra}
    </div>
  );
}
