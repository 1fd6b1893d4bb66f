import { useEffect } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { pageClock } from '../../core/clock';
import { enterSlot } from './enterSlot';
import { selectFollowedSchedule } from './followedSchedule';
import { findSlotMedia } from './slotRules';
import { useTimeslotPolling } from './useTimeslotPolling';

const LOOK_MS = 1_000;
/** Delay before the next request if a slot has no tracks. It doubles each time, up to the longest. */
const FIRST_REST_MS = 5_000;
const LONGEST_REST_MS = 40_000;

/**
 * How far this computer's clock may be ahead of the service's, which then still returns tracks of the previous slot.
 */
const LAGS_MS = [5_000, 60_000, 300_000];

/** For how many of these lags the slot is still new. */
const countDoubts = (): AppThunk<number> => (_, getState) => {
  const isNew = (lag: number) =>
    findSlotMedia(getState())?.id !== findSlotMedia(getState(), Date.now() - lag)?.id;
  return LAGS_MS.filter(isNew).length;
};

/** Changes the queue with the slots, and starts the music when a slot begins. Only for one component per window. */
export function useScheduleSlots(): void {
  const dispatch = useAppDispatch();
  const scheduleId = useAppSelector(selectFollowedSchedule);
  useTimeslotPolling(scheduleId);

  useEffect(() => {
    if (!scheduleId) return;
    const clock = pageClock();
    let doubts = 0;
    let isLooking = false;
    let rest = 0;
    let restsUntil = 0;
    const follow = async () => {
      if (isLooking) return;
      const before = doubts;
      doubts = dispatch(countDoubts());
      if (doubts === before && clock.now() < restsUntil) return;
      isLooking = true;
      try {
        const hasEntered = await dispatch(enterSlot(doubts < before));
        rest = hasEntered ? 0 : Math.min(2 * rest || FIRST_REST_MS, LONGEST_REST_MS);
        restsUntil = clock.now() + rest;
      } finally {
        isLooking = false;
      }
    };
    return clock.every(LOOK_MS, () => void follow());
  }, [dispatch, scheduleId]);
}
