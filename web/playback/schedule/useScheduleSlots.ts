import { useEffect } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { pageClock } from '../../core/clock';
import { enterSlot } from './enterSlot';
import { selectFollowedSchedule } from './followedSchedule';
import { findSlotMedia } from './slotRules';
import { useTimeslotPolling } from './useTimeslotPolling';

const CHECK_MS = 1_000;
/** Delay before the next request if a slot has no tracks. The delay doubles each time, up to the longest. */
const FIRST_DELAY_MS = 5_000;
const LONGEST_DELAY_MS = 40_000;

/**
 * If this computer's clock is ahead of the service's, the service still returns tracks of the previous slot. So the
 * tracks are requested again at these times after the start of a slot.
 */
const LAGS_MS = [5_000, 60_000, 300_000];

/** Returns how many of the times in `LAGS_MS` are still to come in the current slot. */
const countOpenLags = (): AppThunk<number> => (_, getState) => {
  const isNew = (lag: number) =>
    findSlotMedia(getState())?.id !== findSlotMedia(getState(), Date.now() - lag)?.id;
  return LAGS_MS.filter(isNew).length;
};

/**
 * Updates the queue when a slot of the schedule begins or ends, and starts the music of a new slot. Only one component
 * per window may use this hook.
 */
export function useScheduleSlots(): void {
  const dispatch = useAppDispatch();
  const scheduleId = useAppSelector(selectFollowedSchedule);
  useTimeslotPolling(scheduleId);

  useEffect(() => {
    if (!scheduleId) return;
    const clock = pageClock();
    let openLags = 0;
    let isChecking = false;
    let delay = 0;
    let delayedUntil = 0;
    const follow = async () => {
      if (isChecking) return;
      const before = openLags;
      openLags = dispatch(countOpenLags());
      if (openLags === before && clock.now() < delayedUntil) return;
      isChecking = true;
      try {
        const hasEntered = await dispatch(enterSlot(openLags < before));
        delay = hasEntered ? 0 : Math.min(2 * delay || FIRST_DELAY_MS, LONGEST_DELAY_MS);
        delayedUntil = clock.now() + delay;
      } finally {
        isChecking = false;
      }
    };
    const stop = clock.every(CHECK_MS, () => void follow());
    // After an outage the shop may be silent, so the next check must not wait.
    const endDelay = () => {
      delay = 0;
      delayedUntil = 0;
    };
    addEventListener('online', endDelay);
    return () => {
      stop();
      removeEventListener('online', endDelay);
    };
  }, [dispatch, scheduleId]);
}
