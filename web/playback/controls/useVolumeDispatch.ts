import { useContext, useRef } from 'react';
import { useAppDispatch } from '../../core/store/hooks';
import { setVolume } from '../commands/commandOperations';
import { applyVolume } from '../state/playerChanges';
import { PlaybackControlsContext } from './playbackControlsContext';

/** A little more than the 50 ms that devices ask for: requests don't arrive evenly. */
const VOLUME_DISPATCH_THROTTLE_MS = 60;

/** Returns a throttled function that sets the volume, for sliders that the user drags. */
export function useVolumeDispatch() {
  const dispatch = useAppDispatch();
  const { isMiniPlayer } = useContext(PlaybackControlsContext);
  const sentAt = useRef(-Infinity);
  const pending = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const send = () => {
    timer.current = undefined;
    sentAt.current = performance.now();
    const change = { volume: pending.current };
    // `miniPlayerForwarding` sends this action to the main window.
    if (isMiniPlayer) dispatch(applyVolume(change));
    else void dispatch(setVolume(change));
  };
  return (volume: number) => {
    pending.current = volume;
    if (timer.current !== undefined) return;
    const wait = sentAt.current + VOLUME_DISPATCH_THROTTLE_MS - performance.now();
    if (wait <= 0) send();
    else timer.current = setTimeout(send, wait);
  };
}
