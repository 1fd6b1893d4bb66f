/*
 * Draws the number cell of a row together with the button that takes its place. The number, the
 * playing bars and the busy ring depend on the state that `SongView` has derived, and a press goes
 * back to the row through `onPlay`.
 */
import { lockedBy } from '../../../kit/hints/description';
import { Tooltip } from '../../../kit/hints/Tooltip';
import { PauseIcon, PlayIcon } from '../../../kit/icons/playerIcons';
import { PlayingBars } from '../../../kit/icons/PlayingBars';
import { BusyRing } from '../../../kit/waiting/BusyRing';
import { Later } from '../../../kit/waiting/Later';
import { PlayOffer } from './PlayOffer';
import { SongCell } from './SongCell';
import type { SongViewCellProps } from './songViewTypes';

/** The number of the row, replaced by a play button on hover. */
export function SongViewIndex(row: SongViewCellProps & { index: number }) {
  const { index, width, isPlaying, isLoading } = row;
  // The index starts at 0, so index 0 shows as 1. While the track loads, the ring below replaces
  // both the number and the bars.
  const number = isPlaying ? <PlayingBars /> : index + 1;
  return (
    <SongCell box="index" width={width} className="song-index">
      <span className="song-number">{isLoading ? <BusyRing size={14} /> : number}</span>
      <Later>
        <IndexPlayButton {...row} />
      </Later>
    </SongCell>
  );
}

function IndexPlayButton(row: SongViewCellProps) {
  // Until the row is touched, the button exists without its icon, which spares long lists the
  // drawing.
  const { isPlaying, isLoading, isUntouched, onPlay } = row;
  const Glyph = isLoading ? BusyRing : isPlaying ? PauseIcon : PlayIcon;
  return (
    <PlayOffer {...row}>
      {({ label, refusal, tooltip }) => (
        <Tooltip title={tooltip}>
          <button
            type="button"
            className="song-index-play"
            tabIndex={-1} // keyboard users play the track with the row's own button
            aria-label={label}
            onClick={event => {
              event.stopPropagation();
              // Lets keyboard presses (0) and first clicks (1) through. The second click of a
              // double click (2) would undo the first.
              if (event.detail < 2) onPlay();
            }}
            {...lockedBy(refusal)}
          >
            {!isUntouched && <Glyph size={isLoading ? 14 : 16} />}
          </button>
        </Tooltip>
      )}
    </PlayOffer>
  );
}
