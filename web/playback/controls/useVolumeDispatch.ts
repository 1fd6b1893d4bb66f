import { useRef } from 'react';
import { useAppDispatch } from '../../core/hooks';
import { setVolume } from '../commandOperations';

/** A little more than the 50 ms that devices ask for: requests don't arrive evenly. */
const VOLUME_DISPATCH_THROTTLE_MS = 60;

/** For sliders that are dragged: a device must not get a command for each of their steps. */
export function useVolumeDispatch() {
  const dispatch = useAppDispatch();
  const sent = useRef({ at: -Infinity, volume: NaN });
  const pending = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const send = (volume: number) => {
    timer.current = undefined;
    sent.current = { at: performance.now(), volume };
    void dispatch(setVolume({ volume }));
  };
  const sendSoon = (volume: number) => {
    pending.current = volume;
    if (timer.current !== undefined) return;
    const wait = sent.current.at + VOLUME_DISPATCH_THROTTLE_MS - performance.now();
    if (wait <= 0) send(volume);
    else timer.current = setTimeout(() => send(pending.current), wait);
  };
  return {
    sendSoon,
    /** The slider was let go. */
    sendLast(volume: number) {
      if (timer.current !== undefined || sent.current.volume !== volume) sendSoon(volume);
    },
  };
}
