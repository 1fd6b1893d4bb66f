import { useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { createPlaybackClock } from './playbackClock';

/** The position to show, in seconds. The stored one changes only once a second. */
export function useSmoothedPlaybackTime(
  currentTime: number,
  duration: number,
  playing: boolean,
  trackId: string | undefined,
): number {
  const [clock] = useState(() => createPlaybackClock());
  // A layout effect: otherwise a seek would show the old position for one frame.
  useLayoutEffect(
    () => clock.follow({ time: currentTime, duration, isPlaying: playing, trackId }),
    [clock, currentTime, duration, playing, trackId],
  );
  return useSyncExternalStore(clock.subscribe, clock.read);
}
