import { useEffect } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { audioEngine } from '../sound/audioEngine';
import { selectSoundSource } from '../state/playerSelectors';
import { tickListenedSeconds } from './listenedTime';
import { COUNTED_AFTER_S, reportPlay } from './reportOperations';

/** Counts for how many seconds each track plays, and reports its play. Only for one component per window. */
export function usePlayTimeTicker(): void {
  const dispatch = useAppDispatch();
  const source = useAppSelector(selectSoundSource);
  const isCounting = useAppSelector(({ player }) => player.playing) && source !== 'device';

  useEffect(() => {
    if (!isCounting) return;
    const timer = setInterval(() => {
      // A track that is loading doesn't count.
      if (source === 'page' && !audioEngine.isSounding()) return;
      if (tickListenedSeconds() > COUNTED_AFTER_S) void dispatch(reportPlay());
    }, 1_000);
    return () => clearInterval(timer);
  }, [dispatch, isCounting, source]);
}
