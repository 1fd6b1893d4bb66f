import { useEffect } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import type { AppThunk } from '../../core/storeTypes';
import { nextTrack } from '../queue/queueOperations';
import { pageClock } from '../sound/clock';
import { selectPlayableQueue } from '../state/playerSelectors';
import { enterSlot } from './enterSlot';
import { selectFollowedSchedule, selectWaitingSchedule } from './followedSchedule';
import { useSlotReadings } from './useSlotReadings';

const LOOK_MS = 1_000;
/** Before a slot without music, or a service that gives none, is asked again. */
const PATIENCE_LOOKS = 10;

/** What waited outside of slots begins with the next one. */
const endWaiting = (): AppThunk<Promise<unknown>> => async (dispatch, getState) => {
  const hasMusic = selectPlayableQueue(getState()).length > 0;
  if (selectWaitingSchedule(getState()) && hasMusic) await dispatch(nextTrack(null));
};

/** The queue changes with the slots, and a silence between two ends by itself. One at a time in a window. */
export function useScheduleSlots(): void {
  const dispatch = useAppDispatch();
  const scheduleId = useAppSelector(selectFollowedSchedule);
  useSlotReadings(scheduleId);

  useEffect(() => {
    if (!scheduleId) return;
    let looksToSkip = 0;
    const look = async () => {
      if (looksToSkip > 0) return void (looksToSkip -= 1);
      looksToSkip = Infinity;
      const hasEntered = await dispatch(enterSlot());
      await dispatch(endWaiting());
      looksToSkip = hasEntered ? 0 : PATIENCE_LOOKS;
    };
    return pageClock().every(LOOK_MS, () => void look());
  }, [dispatch, scheduleId]);
}
