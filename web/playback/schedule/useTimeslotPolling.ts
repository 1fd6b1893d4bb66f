import { useEffect } from 'react';
import { refreshTimeslots } from '../../core/schedules/scheduleOperations';
import { isOffline } from '../../core/service/network';
import { useAppDispatch } from '../../core/store/hooks';
import { pageClock } from '../../core/clock';

const POLL_MS = 60_000;

/** Reloads the slots of a schedule every minute, because other computers may change them. */
export function useTimeslotPolling(scheduleId: string | undefined): void {
  const dispatch = useAppDispatch();
  useEffect(() => {
    if (!scheduleId) return;
    return pageClock().every(POLL_MS, () => {
      if (!isOffline()) void dispatch(refreshTimeslots(scheduleId));
    });
  }, [dispatch, scheduleId]);
}
