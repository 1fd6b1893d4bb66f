import { memo } from 'react';
import { isExternalTrack } from '../../../core/search/searchRules';
import { Tooltip } from '../../../kit/base/hints/Tooltip';
import { PauseIcon, PlayIcon } from '../../../kit/base/icons/playerIcons';
import { BusyRing } from '../../../kit/base/waiting/BusyRing';
import { TrackCover } from '../../../playback/track/TrackCover';
import { usePlayOffer } from './playOffer';
import type { SongViewCellProps } from './songViewTypes';

/** Lies over the cover while the row is pointed at, or while there is something to say. */
function CoverButton(row: SongViewCellProps) {
  const { isCurrent, isPlaying, isLoading, onPlay } = row;
  const { isPlayable, isBlocked, label, tooltip } = usePlayOffer(row);
  if (!isPlayable) return null;
  const isSounding = isCurrent && isPlaying;
  const Glyph = isLoading ? BusyRing : isSounding ? PauseIcon : PlayIcon;
  return (
    <Tooltip title={tooltip}>
      <button
        type="button"
        className={`track-cover-button ${isLoading || isSounding ? 'is-lasting' : ''}`}
        aria-label={label}
        aria-busy={isLoading}
        disabled={isBlocked}
        onClick={event => {
          event.stopPropagation();
          if (!isLoading && event.detail < 2) onPlay();
        }}
      >
        <Glyph size={16} />
      </button>
    </Tooltip>
  );
}

/** Only where rows have two lines. */
export const SongViewCover = memo(function SongViewCover({ isList, song, isCurrent }: SongViewCellProps) {
  return isList ? (
    <TrackCover src={song.coverImage} alt="" className="song-cover" isCurrent={isCurrent} />
  ) : null;
});

export const SongViewPlayableCover = memo(function SongViewPlayableCover(row: SongViewCellProps) {
  const { isList, song, context, isCurrent } = row;
  if (!isList && !context?.previewTrack) return null;
  return (
    <TrackCover src={song.coverImage} alt="" className="song-cover" isCurrent={isCurrent}>
      <CoverButton {...row} />
    </TrackCover>
  );
});

export const SongViewClickeableCover = memo(function SongViewClickeableCover(row: SongViewCellProps) {
  const { song, isCurrent } = row;
  return (
    <TrackCover src={song.coverImage} alt={song.title} className="song-cover" isCurrent={isCurrent}>
      {!isExternalTrack(song) && <CoverButton {...row} />}
    </TrackCover>
  );
});
