/*
 * Shows a mute button with a volume slider that pops up on hover or focus, or nothing while remote
 * controls are disabled. Slider changes go through `useVolumeDispatch`, presses of the button
 * through `toggleMiniMute`. One timer controls the popup: `closeSoon` starts it and `open` cancels
 * it.
 */
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { VolumeLevelIcon } from '../../kit/icons/playerIcons';
import { toggleMute } from '../commands/commandOperations';
import { areRemoteControlsDisabled, selectIsVolumeUnavailable } from '../controls/controlSelectors';
import { useVolumeDispatch } from '../controls/useVolumeDispatch';
import { applyToggleMute } from '../state/playerChanges';
import { MiniButton } from './MiniButton';
import { MiniRange } from './MiniRange';

/** The slider closes with this delay, so that it stays open if the pointer leaves it only for a moment. */
const CLOSE_AFTER_MS = 280;

/** In the desktop application the main window gets the new volume, because it plays the sound. */
const toggleMiniMute = (): AppThunk => (dispatch, getState) => {
  if (!window.miniPlayer) return void dispatch(toggleMute());
  // Must come before the volume is read: `getState()` then gives the state after the change, and
  // that is what the main window gets.
  dispatch(applyToggleMute());
  window.miniPlayer.setVolume(getState().player.volume);
};

export function MiniVolume() {
  const isLocked = useAppSelector(areRemoteControlsDisabled);
  return isLocked ? null : <VolumeControl />;
}

function VolumeControl() {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  // Muted counts as 0 here, so the slider, the icon and the label `Unmute` treat it like a volume
  // of 0. Otherwise a volume of 0.35 is announced as `35 %`.
  const volume = useAppSelector(({ player }) => (player.muted ? 0 : player.volume));
  const isUnavailable = useAppSelector(selectIsVolumeUnavailable);
  const lockReason = isUnavailable ? t('Device offline') : undefined;
  const sendVolume = useVolumeDispatch();
  const [isOpen, setIsOpen] = useState(false);
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Stops a pending timer on unmounting, so that it doesn't fire for a control that is gone.
  useEffect(() => () => clearTimeout(closing.current), []);

  const open = () => {
    clearTimeout(closing.current);
    setIsOpen(true);
  };
  // Clears first, because pointer leave and blur can both call this, and `open` could no longer
  // cancel a timer whose id was overwritten. When the focus moves from the button to the slider,
  // the blur starts the timer and the focus that follows cancels it.
  const closeSoon = () => {
    clearTimeout(closing.current);
    closing.current = setTimeout(() => setIsOpen(false), CLOSE_AFTER_MS);
  };
  return (
    <div
      className={`mp-vol ${isOpen ? 'mp-vol--open' : ''}`}
      onPointerEnter={open}
      onPointerLeave={closeSoon}
      onFocus={open}
      onBlur={closeSoon}
    >
      <div className="mp-vol-popup">
        <MiniRange
          label={t('Volume')}
          max={1}
          step={0.01}
          value={volume}
          valueText={`${Math.round(volume * 100)} %`}
          lockReason={lockReason}
          onChange={sendVolume}
        />
      </div>
      <MiniButton
        label={t(volume === 0 ? 'Unmute' : 'Mute')}
        lockReason={lockReason}
        onClick={() => dispatch(toggleMiniMute())}
      >
        <VolumeLevelIcon volume={volume} />
      </MiniButton>
    </div>
  );
}
