/*
 * Draws the three transport buttons and decides for each whether a click counts and where it goes.
 * Lock selectors supply the reasons, which `useLockReason` turns into texts for the tooltip and
 * the description. Skip clicks go to the store's queue operations or, in the mini player, to
 * callbacks from the context. Locked buttons are marked with `aria-disabled` instead of
 * `disabled`, so their handlers have to ignore clicks themselves.
 */
import { memo, useContext, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { NextIcon, PauseIcon, PlayIcon, PreviousIcon } from '../../kit/icons/playerIcons';
import { description } from '../../kit/hints/description';
import { Tooltip } from '../../kit/hints/Tooltip';
import { nextTrack, previousTrack } from '../queue/queueOperations';
import { selectIsWaiting } from '../state/playerSelectors';
import { arePlaybackControlsLocked, selectNextLock, selectPreviousLock } from './controlSelectors';
import './PlaybackControls.css';
import { PlaybackControlsContext } from './playbackControlsContext';
import { useLockReason } from './useLockReason';
import { usePlayPause } from './usePlayPause';

/** Previous, play or pause, next. Guided tours find the group by its `id`. */
export const PlaybackControls = memo(function PlaybackControls({ id }: { id?: string }) {
  return (
    <div id={id} className="playback-controls" data-testid="playing-bar-playback-controls">
      <PreviousButton />
      <PlayPauseButton />
      <NextButton />
    </div>
  );
});

/**
 * In the page, `selectPreviousLock` disables this button while `lastPlayedTracks` is empty. A
 * playing device needs no such history.
 */
function PreviousButton() {
  const { t } = useTranslation('controls');
  const { isMiniPlayer, onPrevious } = useContext(PlaybackControlsContext);
  const dispatch = useAppDispatch();
  return (
    <SkipButton
      label={t('Previous')}
      icon={<PreviousIcon />}
      reason={useLockReason(selectPreviousLock)}
      onClick={() => (isMiniPlayer ? onPrevious() : void dispatch(previousTrack()))}
    />
  );
}

function NextButton() {
  const { t } = useTranslation('playingBar');
  // In the mini player the callback replaces the dispatch, so a click leaves this window's queue
  // alone.
  const { isMiniPlayer, onNext } = useContext(PlaybackControlsContext);
  const dispatch = useAppDispatch();
  return (
    <SkipButton
      label={t('Next')}
      icon={<NextIcon />}
      reason={useLockReason(selectNextLock)}
      onClick={() => (isMiniPlayer ? onNext() : void dispatch(nextTrack()))}
    />
  );
}

type SkipButtonProps = {
  label: string;
  icon: ReactNode;
  /** Why the button is disabled. */
  reason: string | undefined;
  onClick: () => void;
};

/** The button keeps the focus while it is disabled: the queue may be empty for a moment between two clicks on Next. */
function SkipButton({ label, icon, reason, onClick }: SkipButtonProps) {
  // Compared with undefined rather than tested for truth, so even an empty text would disable the
  // button.
  const isDisabled = reason !== undefined;
  return (
    <Tooltip title={reason ?? label}>
      <button
        type="button"
        className={`playback-skip-button ${isDisabled ? 'disabled' : ''}`}
        aria-label={label}
        {...description(reason)}
        aria-disabled={isDisabled}
        data-each-click
        onClick={isDisabled ? undefined : onClick}
      >
        {icon}
      </button>
    </Tooltip>
  );
}

/**
 * Being busy is not a lock: while the spinner turns, a click still reaches `press`, so music that
 * is loading can be paused.
 */
function PlayPauseButton() {
  const { t } = useTranslation('playlist');
  const { isPlaying, press } = usePlayPause();
  const reason = useLockReason();
  // The lock comes straight from the store. `reason` only feeds the tooltip and the description.
  const isLocked = useAppSelector(arePlaybackControlsLocked);
  const isBusy = useAppSelector(selectIsWaiting);
  // Icon and label name what the next click does, not the current state. The capital letter makes
  // JSX treat `Glyph` as a component.
  const Glyph = isPlaying ? PauseIcon : PlayIcon;
  const label = isPlaying ? t('Pause') : t('Play');
  return (
    <Tooltip title={reason ?? label}>
      <button
        type="button"
        className={`player-pause-button ${isLocked ? 'disabled' : ''}`}
        aria-label={label}
        {...description(reason)}
        aria-busy={isBusy}
        aria-disabled={isLocked}
        onClick={() => !isLocked && void press()}
      >
        <Glyph />
        {isBusy && <span className="spinner-icon" />}
      </button>
    </Tooltip>
  );
}
