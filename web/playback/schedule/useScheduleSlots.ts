import { useEffect } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';
import type { AppThunk } from '../../core/store/storeTypes';
import { pageClock } from '../../core/clock';
import { enterSlot } from './enterSlot';
import { selectFollowedSchedule } from './followedSchedule';
import { findSlotMedia } from './slotRules';
import { useSlotReadings } from './useSlotReadings';

const LOOK_MS = 1_000;
/** Before a slot without music, or a service that gives none, is asked again. */
const REST_MS = 5_000;

/** The service's clock may be a little behind: then it still gives the music of the slot before. */
const LONGEST_LAG_MS = 5_000;
const selectIsSlotNew = (state: RootState) =>
  findSlotMedia(state)?.id !== findSlotMedia(state, Date.now() - LONGEST_LAG_MS)?.id;

/** Answers whether the queue holds what it should, and whether the slot has only just begun. */
const look =
  (wasNew: boolean): AppThunk<Promise<{ hasEntered: boolean; isNew: boolean }>> =>
  async (dispatch, getState) => {
    const isNew = selectIsSlotNew(getState());
    const hasEntered = await dispatch(enterSlot(wasNew && !isNew));
    return { hasEntered, isNew };
  };

/** The queue changes with the slots, and a silence between two ends by itself. One at a time in a window. */
export function useScheduleSlots(): void {
  const dispatch = useAppDispatch();
  const scheduleId = useAppSelector(selectFollowedSchedule);
  useSlotReadings(scheduleId);

  useEffect(() => {
    if (!scheduleId) return;
    const clock = pageClock();
    let wasNew = false;
    let isLooking = false;
    let restsUntil = 0;
    const follow = async () => {
      if (isLooking || clock.now() < restsUntil) return;
      isLooking = true;
      try {
        const { hasEntered, isNew } = await dispatch(look(wasNew));
        wasNew = isNew;
        if (!hasEntered) restsUntil = clock.now() + REST_MS;
      } finally {
        isLooking = false;
      }
    };
    return clock.every(LOOK_MS, () => void follow());
  }, [dispatch, scheduleId]);
}
