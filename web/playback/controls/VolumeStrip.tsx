import { memo, useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { IconButton } from '../../kit/base/IconButton';
import { VolumeLevelIcon } from '../../kit/base/icons/playerIcons';
import { VolumeSlider } from '../../kit/base/VolumeSlider';
import { audioEngine } from '../audioEngine';
import { setVolume, toggleMute } from '../commandOperations';
import { isRemoteOnline, remoteSupportsCommand, selectSoundSource } from '../playerSelectors';
import { selectAreControlsLocked } from './controlSelectors';
import './VolumeStrip.css';

const VOLUME_DISPATCH_THROTTLE_MS = 50;

/** Nothing where the volume can't be steered from here. */
export const VolumeStrip = memo(function VolumeStrip() {
  const isLocked = useAppSelector(selectAreControlsLocked);
  return isLocked ? null : <VolumeControl />;
});

function VolumeControl() {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  const volume = useAppSelector(({ player }) => (player.muted ? 0 : player.volume));
  const isDisabled = useAppSelector(
    state => remoteSupportsCommand(state, 'set_volume') && !isRemoteOnline(state),
  );
  const isPlayedHere = useAppSelector(state => selectSoundSource(state) === 'page');
  const { sendSoon, sendLast } = useVolumeDispatch();

  // The sound follows the hand, the state (or the device) follows a little slower.
  const hear = (value: number) => isPlayedHere && audioEngine.setPlayerVolume(value);
  return (
    <div className={`volume-strip ${isDisabled ? 'volume-control-container--disabled' : ''}`}>
      <IconButton
        label={t(volume === 0 ? 'Unmute' : 'Mute')}
        icon={<VolumeLevelIcon volume={volume} size={19} />}
        disabled={isDisabled}
        onClick={() => void dispatch(toggleMute())}
      />
      <VolumeSlider
        isEnabled={!isDisabled}
        value={volume}
        ariaLabel={t('Volume')}
        onChange={value => {
          hear(value);
          sendSoon(value);
        }}
        onChangeEnd={value => {
          hear(value);
          sendLast(value);
        }}
      />
    </div>
  );
}

function useVolumeDispatch() {
  const dispatch = useAppDispatch();
  const sent = useRef({ at: -Infinity, volume: NaN });
  const pending = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const send = (volume: number) => {
    clearTimeout(timer.current);
    timer.current = undefined;
    sent.current = { at: performance.now(), volume };
    void dispatch(setVolume({ volume }));
  };
  return {
    sendSoon(volume: number) {
      pending.current = volume;
      const wait = sent.current.at + VOLUME_DISPATCH_THROTTLE_MS - performance.now();
      if (wait <= 0) send(volume);
      else timer.current ??= setTimeout(() => send(pending.current), wait);
    },
    sendLast(volume: number) {
      const isSaid = timer.current === undefined && sent.current.volume === volume;
      if (!isSaid) send(volume);
    },
  };
}
