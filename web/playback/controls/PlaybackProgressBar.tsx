/*
 * Shows how far the current track has played and turns movements of the slider into seeks. The
 * store counts in seconds and the slider in shares from 0 to 1, so the bar divides by the duration
 * on the way out and multiplies by it on the way back. A local preview shows the time at the
 * pointed place, while the position itself changes only through `setTime`.
 */
import { memo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { formatDuration } from '../../core/playback/formatDuration';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { VolumeSlider } from '../../kit/fields/VolumeSlider';
import { setTime } from '../state/playerChanges';
import { isRemotePlaybackActive } from '../state/playerSelectors';
import { selectIsPositionKnown } from './controlSelectors';
import './PlaybackProgressBar.css';
import { useLockReason } from './useLockReason';
import { useSmoothedPlaybackTime } from './useSmoothedPlaybackTime';

/** The progress of the current track, in this page or on a device. Devices can't seek. */
export function TrackProgress() {
  const isKnown = useAppSelector(selectIsPositionKnown);
  // A device whose position is known still gets the bar, but only to look at.
  const isDeviceZone = useAppSelector(isRemotePlaybackActive);
  return isKnown ? <PlaybackProgressBar disabled={isDeviceZone} /> : null;
}

/** Elapsed time, slider and length of the current track. */
export const PlaybackProgressBar = memo(function PlaybackProgressBar({
  disabled = false,
}: {
  disabled?: boolean;
}) {
  const { t } = useTranslation(['playingBar', 'controls']);
  const dispatch = useAppDispatch();
  const trackId = useAppSelector(({ player }) => player.currentTrack?.id);
  const duration = useAppSelector(({ player }) => player.duration);
  const currentTime = useAppSelector(({ player }) => player.currentTime);
  const isPlaying = useAppSelector(({ player }) => player.playing && player.currentTrack !== null);
  // The elapsed text and the slider both use this smoothed value, so they agree with each other.
  const position = useSmoothedPlaybackTime(currentTime, duration, isPlaying, trackId);

  const lockReason = useLockReason();
  // A general lock, such as an offline device, takes precedence over the hint about steering.
  const reason = lockReason ?? (disabled ? t('Steered on the device itself') : undefined);
  const isSeekable = trackId !== undefined && !disabled;
  /** The place under the pointer, from 0 to 1. */
  const [preview, setPreview] = useState<number | null>(null);
  // A ref, because only a handler reads it and a change needs no render. When a change ends, the
  // preview stays if this is true. A seek that began without `showPreview` leaves it false, so its
  // preview disappears at the end.
  const isPointerOver = useRef(false);

  const showPreview = (share: number) => {
    isPointerOver.current = true;
    setPreview(share);
  };
  const hidePreview = () => {
    isPointerOver.current = false;
    setPreview(null);
  };
  const seek = (share: number) => {
    // With a duration of 0 there is no place to seek to, and the share would always give 0.
    if (!isSeekable || !duration) return;
    setPreview(share);
    // Whole seconds: a share of 0.5 in a track of 245 s gives 122, the same number that the
    // preview shows.
    dispatch(setTime({ time: Math.floor(share * duration), shouldSeek: true }));
  };

  const elapsed = formatDuration(position);
  const length = formatDuration(duration);
  // Both labels get the width of the longer text, for example 5ch for texts of 4 and 5 characters.
  // The slider between them then keeps its width while the elapsed text grows.
  const labelStyle = { minWidth: `${Math.max(elapsed.length, length.length)}ch` };
  return (
    <div
      className={`song-progress-bar ${disabled ? 'song-progress-bar--disabled' : ''}`}
      aria-disabled={disabled}
    >
      <span className="song-progress-bar-time" style={labelStyle}>
        {elapsed}
      </span>
      <div className="song-progress-bar-track">
        {isSeekable && duration > 0 && preview !== null && (
          <span role="tooltip" className="song-progress-bar-preview" style={{ left: `${preview * 100}%` }}>
            {formatDuration(Math.floor(preview * duration))}
          </span>
        )}
        <VolumeSlider
          isEnabled={isSeekable}
          reason={reason}
          value={duration > 0 ? Math.min(1, position / duration) : 0}
          ariaLabel={t('Playback progress')}
          valueText={elapsed}
          onChange={seek}
          onChangeStart={showPreview}
          onChangeEnd={() => !isPointerOver.current && setPreview(null)}
          onIntent={showPreview}
          onIntentEnd={hidePreview}
        />
      </div>
      <span className="song-progress-bar-time" style={labelStyle}>
        {length}
      </span>
    </div>
  );
});
