/*
 * Draws the cover of a track, with or without a play button on it. The three exported cells differ
 * in when they show the picture and when it gets the button, and share `Cover` for the rest. They
 * return no `SongCell`, so a title cell can contain them.
 */
import { memo, type ReactNode } from 'react';
import { isExternalTrack } from '../../../core/tracks/trackRules';
import { lockedBy } from '../../../kit/hints/description';
import { Tooltip } from '../../../kit/hints/Tooltip';
import { PauseIcon, PlayIcon } from '../../../kit/icons/playerIcons';
import { BusyRing } from '../../../kit/waiting/BusyRing';
import { Later } from '../../../kit/waiting/Later';
import { TrackCover } from '../../../playback/track/TrackCover';
import { PlayOffer } from './PlayOffer';
import type { SongViewCellProps } from './songViewTypes';

/** Covers the picture on hover, and as long as the track is loading or playing. */
function CoverButton(row: SongViewCellProps) {
  const { isCurrent, isPlaying, isLoading, onPlay } = row;
  // Together with `isLoading` this decides whether the button stays visible without hover. A
  // paused track gets the play icon and a button that shows on hover only.
  const isSounding = isCurrent && isPlaying;
  const Glyph = isLoading ? BusyRing : isSounding ? PauseIcon : PlayIcon;
  return (
    <PlayOffer {...row}>
      {({ label, refusal, tooltip }) => (
        <Tooltip title={tooltip}>
          <button
            type="button"
            className={`track-cover-button ${isLoading || isSounding ? 'is-lasting' : ''}`}
            aria-label={label}
            aria-busy={isLoading}
            onClick={event => {
              event.stopPropagation();
              // Drops presses while loading, and the second click of a double click, which would
              // undo the first.
              if (!isLoading && event.detail < 2) onPlay();
            }}
            {...lockedBy(refusal)}
          >
            <Glyph size={16} />
          </button>
        </Tooltip>
      )}
    </PlayOffer>
  );
}

type CoverProps = Pick<SongViewCellProps, 'song' | 'isCurrent'> & { alt?: string; children?: ReactNode };

/** Rows render the cover in a second step (`Later`), so that fast scrolling doesn't load every picture. */
const Cover = ({ song, isCurrent, alt = '', children }: CoverProps) => (
  <div className="song-cover">
    <Later>
      <TrackCover src={song.coverImage} alt={alt} className="" isCurrent={isCurrent}>
        {children}
      </TrackCover>
    </Later>
  </div>
);

/** Rows with a single line have no cover. */
export const SongViewCover = memo(function SongViewCover({ isList, ...row }: SongViewCellProps) {
  // `isList` is taken out of the props because only this test needs it.
  return isList ? <Cover song={row.song} isCurrent={row.isCurrent} /> : null;
});

export const SongViewPlayableCover = memo(function SongViewPlayableCover(row: SongViewCellProps) {
  // A station's track keeps its cover in every view, because the cover carries the button for the
  // preview.
  if (!row.isList && !row.context?.previewTrack) return null;
  return (
    <Cover song={row.song} isCurrent={row.isCurrent}>
      <CoverButton {...row} />
    </Cover>
  );
});

/**
 * Shows in every view, unlike the other two. The picture of an external track has no button, and
 * here the title serves as the alternative text.
 */
export const SongViewClickeableCover = memo(function SongViewClickeableCover(row: SongViewCellProps) {
  return (
    <Cover song={row.song} isCurrent={row.isCurrent} alt={row.song.title}>
      {!isExternalTrack(row.song) && <CoverButton {...row} />}
    </Cover>
  );
});
