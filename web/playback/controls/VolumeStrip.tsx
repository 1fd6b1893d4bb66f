/*
 * Shows the volume and changes it in the page or on the zone's device. A movement of the slider
 * goes straight to the audio engine if the sound comes from the page, and in either case through
 * `useVolumeDispatch`. The button goes through `toggleMute` instead.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { IconButton } from '../../kit/buttons/IconButton';
import { VolumeLevelIcon } from '../../kit/icons/playerIcons';
import { VolumeSlider } from '../../kit/fields/VolumeSlider';
import { audioEngine } from '../sound/audioEngine';
import { toggleMute } from '../commands/commandOperations';
import { selectSoundSource } from '../state/playerSelectors';
import { areRemoteControlsDisabled, selectIsVolumeUnavailable } from './controlSelectors';
import { useVolumeDispatch } from './useVolumeDispatch';
import './VolumeStrip.css';

/** Renders nothing if the zone's device takes no commands from here. */
export const VolumeStrip = memo(function VolumeStrip() {
  // The check has its own component, so the hooks of `VolumeControl` run only when there is
  // something to control.
  const isLocked = useAppSelector(areRemoteControlsDisabled);
  return isLocked ? null : <VolumeControl />;
});

function VolumeControl() {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  // Muting shows as 0 while `player.volume` keeps its value. A volume of 0 without muting looks
  // the same, so the button then also says "Unmute".
  const volume = useAppSelector(({ player }) => (player.muted ? 0 : player.volume));
  const isDisabled = useAppSelector(selectIsVolumeUnavailable);
  // While a device makes the sound, the page's audio engine is left untouched.
  const isPlayedHere = useAppSelector(state => selectSoundSource(state) === 'page');
  const sendVolume = useVolumeDispatch();
  const reason = isDisabled ? t('Device offline') : undefined;

  return (
    <div className={`volume-strip ${isDisabled ? 'volume-control-container--disabled' : ''}`}>
      <IconButton
        label={t(volume === 0 ? 'Unmute' : 'Mute')}
        icon={<VolumeLevelIcon volume={volume} size={19} />}
        disabled={isDisabled}
        tooltip={reason}
        onClick={() => void dispatch(toggleMute())}
      />
      <VolumeSlider
        isEnabled={!isDisabled}
        reason={reason}
        value={volume}
        ariaLabel={t('Volume')}
        onChange={value => {
          // The sound changes at once. The state or the device gets throttled changes.
          if (isPlayedHere) audioEngine.setPlayerVolume(value);
          sendVolume(value);
        }}
      />
    </div>
  );
}
