import { useEffect } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { audioEngine } from '../sound/audioEngine';
import { tickListenedSeconds } from './listenedTime';
import { COUNTED_AFTER_S, increaseTime } from './reportOperations';

/** Counts the seconds heard of each track, and has its play reported. One at a time in a window. */
export function usePlayTimeTicker(): void {
  const dispatch = useAppDispatch();
  const isCounting = useAppSelector(({ player }) => player.playing && !player.remoteDeviceMode);
  const isCasting = useAppSelector(({ player }) => player.casting);

  useEffect(() => {
    if (!isCounting) return;
    const timer = setInterval(() => {
      // A track that is being fetched is not heard.
      if (!isCasting && !audioEngine.isSounding()) return;
      if (tickListenedSeconds() > COUNTED_AFTER_S) void dispatch(increaseTime());
    }, 1_000);
    return () => clearInterval(timer);
  }, [dispatch, isCounting, isCasting]);
}
