import type { MouseEvent, ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ANCHOR_CLASSES } from '../../core/anchors';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { useAppSelector } from '../../core/hooks';
import type { Track } from '../../core/tracks/trackTypes';
import { PauseIcon, PlayIcon } from '../../kit/base/icons/playerIcons';
import { LazyImage } from '../../kit/base/LazyImage';
import { PlayingBars } from '../../kit/base/PlayingBars';
import { ExplicitBadge, InstrumentalBadge } from '../../kit/base/trackBadges';
import './QueueSongRow.css';

type QueueSongRowProps = {
  song: Track;
  /** It is the current track. */
  isPlaying?: boolean;
  /** Plays it, or pauses it when it plays. */
  onActivate: () => void;
  /** Stands at the row's end. */
  extra?: ReactNode;
};

/** Elsewhere it takes a double click, since a click selects. */
const playsOnTap = () => matchMedia('(max-width: 768px), (pointer: coarse)').matches;

export function QueueSongRow({ song, isPlaying = false, onActivate, extra }: QueueSongRowProps) {
  const { t } = useTranslation('playlist');
  const isSounding = useAppSelector(({ player }) => isPlaying && player.playing);
  const Glyph = isSounding ? PauseIcon : PlayIcon;

  const click = ({ detail }: MouseEvent) => {
    // The second tap of two would hit the row that has moved up meanwhile.
    if (playsOnTap() && detail < 2) onActivate();
  };
  const doubleClick = ({ detail }: MouseEvent) => {
    const isFromKeyboard = detail === 0;
    if (isFromKeyboard || !playsOnTap()) onActivate();
  };
  return (
    <div
      role="presentation"
      className={`${ANCHOR_CLASSES.queueSong} ${isPlaying ? 'is-current' : ''}`}
      onClick={click}
      onDoubleClick={doubleClick}
    >
      <div className="queue-song-image-container">
        <LazyImage src={song.coverImage} defaultSrc={DEFAULT_COVER_IMAGE} alt="Station Cover" />
        <button
          type="button"
          className="queue-song-overlay"
          aria-label={`${t(isSounding ? 'Pause' : 'Play')} ${song.title}`}
          onClick={event => {
            event.stopPropagation();
            onActivate();
          }}
          onDoubleClick={event => event.stopPropagation()}
        >
          <Glyph size={18} />
        </button>
      </div>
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
