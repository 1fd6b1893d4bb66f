import { useEffect } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import type { RootState } from '../../core/rootState';
import { selectSoundSource } from '../state/playerSelectors';
import { nextTrack } from '../queue/queueOperations';

export const CAST_NEXT_LEAD_S = 5;

function selectEndingEntry(state: RootState) {
  const { currentTrack, currentTime, duration } = state.player;
  const isEnding =
    selectSoundSource(state) === 'cast' && duration > 0 && currentTime + CAST_NEXT_LEAD_S >= duration;
  return isEnding ? currentTrack?.queueId : undefined;
}

/** A cast session knows only its own track: the next one is asked for before that ends. One at a time in a window. */
export function useNextTrackForCast(): void {
  const dispatch = useAppDispatch();
  const ending = useAppSelector(selectEndingEntry);
  useEffect(() => {
    if (ending !== undefined) void dispatch(nextTrack());
  }, [dispatch, ending]);
}
