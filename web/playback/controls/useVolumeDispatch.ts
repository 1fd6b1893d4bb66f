import { useEffect, useRef } from 'react';
import { useAppDispatch } from '../../core/hooks';
import { setVolume } from '../commandOperations';

const VOLUME_DISPATCH_THROTTLE_MS = 50;

/** For sliders that are dragged: a device must not get a command for each of their steps. */
export function useVolumeDispatch() {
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
