import { Tooltip } from '../../../kit/base/hints/Tooltip';
import { PauseIcon, PlayIcon } from '../../../kit/base/icons/playerIcons';
import { PlayingBars } from '../../../kit/base/icons/PlayingBars';
import { BusyRing } from '../../../kit/base/waiting/BusyRing';
import { usePlayOffer } from './playOffer';
import { SongCell } from './SongCell';
import type { SongViewCellProps } from './songViewTypes';

/** The row's number. Under the pointer a play button takes its place. */
export function SongViewIndex(row: SongViewCellProps & { index: number }) {
  const { index, width, isCurrent, isPlaying, isLoading, onPlay } = row;
  const { isPlayable, isBlocked, label, tooltip } = usePlayOffer(row);
  const isSounding = isCurrent && isPlaying;
  const number = isSounding ? <PlayingBars /> : index + 1;
  if (!isPlayable) {
    return (
      <SongCell box="index" width={width}>
        {index + 1}
      </SongCell>
    );
  }
  const Glyph = isSounding ? PauseIcon : PlayIcon;
  return (
    <SongCell box="index" width={width} className="song-index">
      <span className="song-number">{isLoading ? <BusyRing size={14} /> : number}</span>
      <Tooltip title={tooltip}>
        <button
          type="button"
          className="song-index-play"
          tabIndex={-1} // the keyboard has the row
          aria-label={label}
          aria-disabled={isBlocked}
          onClick={event => {
            event.stopPropagation();
            if (!isBlocked && event.detail < 2) onPlay();
          }}
        >
          {isLoading ? <BusyRing size={14} /> : <Glyph size={16} />}
        </button>
      </Tooltip>
    </SongCell>
  );
}
