/*
 * Renders a strip with the current track, two buttons and a time line, and owns the open state of
 * the large player. Clicks in the strip bubble up to its handler, which opens that player, so
 * `StripButton` stops its own. Locks arrive as a reason text from `useLockReason`: it serves as
 * tooltip and description, and its presence blocks the action.
 */
import { useState, type CSSProperties, type MouseEvent, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { description } from '../../kit/hints/description';
import { Tooltip } from '../../kit/hints/Tooltip';
import { NextIcon, PauseIcon, PlayIcon } from '../../kit/icons/playerIcons';
import { NowPlayingInfo } from '../bar/NowPlayingInfo';
import { selectHasMusic, selectIsPositionKnown, selectNextLock } from '../controls/controlSelectors';
import { useLockReason } from '../controls/useLockReason';
import { usePlayPause } from '../controls/usePlayPause';
import { nextTrack } from '../queue/queueOperations';
import { selectIsWaiting } from '../state/playerSelectors';
import { MobileFullScreenPlayer } from './MobileFullScreenPlayer';
import './MobileMiniPlayer.css';
import { useCoverTint } from './useCoverTint';

/** The strip above a phone's menu; a tap on it opens the large player. */
export function MobileMiniPlayer() {
  // `Strip` unmounts when there is no music, and its open state goes with it, so the large player
  // disappears as well.
  return useAppSelector(selectHasMusic) ? <Strip /> : null;
}

function Strip() {
  const { t } = useTranslation('playingBar');
  const [isOpen, setIsOpen] = useState(false);
  const hasTrack = useAppSelector(({ player }) => player.currentTrack !== null);
  const tint = useCoverTint(useAppSelector(({ player }) => player.currentTrack?.coverImage));
  const isPositionKnown = useAppSelector(selectIsPositionKnown);
  const style: CSSProperties & Record<'--cover-tint', string> = { '--cover-tint': tint };
  // The large player stands next to the strip and not in it. React events bubble through a portal
  // to its React parents, so inside the strip a click on the player's close button would reach
  // this handler and open it again. Without a track, a tap sets `false` and nothing opens.
  return (
    <>
      <div role="presentation" className="mobile-player" style={style} onClick={() => setIsOpen(hasTrack)}>
        {/* For keyboards and screen readers. The button is behind the other elements. */}
        {hasTrack && (
          <button type="button" className="mobile-player-open" aria-label={t('Now playing view')} />
        )}
        <NowPlayingInfo isMobile />
        <MobileNextButton />
        <MobilePlayPauseButton />
        {isPositionKnown && <TimeLine />}
      </div>
      {isOpen && <MobileFullScreenPlayer tint={tint} onClose={() => setIsOpen(false)} />}
    </>
  );
}

/**
 * A component of its own, so that the frequent changes of time don't render the whole strip. A
 * time of 45 with a duration of 180 gives a scale of 0.25; a duration of 0 gives 0 instead of a
 * division by zero.
 */
function TimeLine() {
  const share = useAppSelector(({ player: { currentTime, duration } }) =>
    duration > 0 ? Math.min(1, currentTime / duration) : 0,
  );
  return (
    <div className="time-line">
      <div className="current-time" style={{ transform: `scaleX(${share})` }} />
    </div>
  );
}

function MobilePlayPauseButton() {
  const { t } = useTranslation('playlist');
  const { isPlaying, press } = usePlayPause();
  const isWaiting = useAppSelector(selectIsWaiting);
  const Glyph = isPlaying ? PauseIcon : PlayIcon;
  return (
    <StripButton
      label={isPlaying ? t('Pause') : t('Play')}
      icon={
        <>
          <Glyph size={24} />
          {isWaiting && <span className="spinner-icon" />}
        </>
      }
      reason={useLockReason()}
      onClick={() => void press()}
    />
  );
}

function MobileNextButton() {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  return (
    <StripButton
      label={t('Next')}
      icon={<NextIcon size={20} />}
      reason={useLockReason(selectNextLock)}
      eachClickCounts
      onClick={() => void dispatch(nextTrack())}
    />
  );
}

type StripButtonProps = {
  label: string;
  icon: ReactNode;
  /** Why the button is disabled. */
  reason: string | undefined;
  /**
   * Reaches the DOM as `data-each-click`. If it is left out, the value is `undefined` and React
   * writes no attribute.
   */
  eachClickCounts?: boolean;
  onClick: () => void;
};

function StripButton({ label, icon, reason, eachClickCounts, onClick }: StripButtonProps) {
  const isLocked = reason !== undefined;
  // Stops the event before checking the lock, as otherwise a tap on a locked button would open the
  // large player. This works because the button has `aria-disabled` and not `disabled`, so it
  // still receives clicks while locked.
  const click = (event: MouseEvent) => {
    event.stopPropagation();
    if (!isLocked) onClick();
  };
  return (
    <Tooltip title={reason ?? label}>
      <button
        type="button"
        className={`mobile-player-button ${isLocked ? 'disabled' : ''}`}
        aria-label={label}
        {...description(reason)}
        aria-disabled={isLocked}
        data-each-click={eachClickCounts}
        onClick={click}
      >
        {icon}
      </button>
    </Tooltip>
  );
}
