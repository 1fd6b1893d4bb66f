import { useEffect } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { isOffline } from '../../core/network';
import type { RootState } from '../../core/rootState';
import { schedulesApi } from '../../core/schedules/schedulesApi';
import { findSlotAt } from '../../core/schedules/slotClock';
import { findZoneTimezone } from '../../core/schedules/zoneClock';
import type { AppThunk } from '../../core/storeTypes';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { selectSoundSource } from '../state/playerSelectors';
import { renewQueue } from './queueOperations';

const CHECK_MS = 60_000;

/** The id of what the schedule has the current zone play now. */
const findPlannedMusic =
  (scheduleId: string): AppThunk<Promise<string | null | undefined>> =>
  async (_, getState) => {
    const zone = selectCurrentZone(getState());
    if (!zone) return undefined;
    const slots = await schedulesApi.fetchScheduleTimeslots(scheduleId);
    const slot = findSlotAt(slots, new Date(), await findZoneTimezone(zone));
    return slot?.station ?? slot?.playlist;
  };

function selectScheduleId(state: RootState) {
  const { mediaToPlay } = state.player;
  return mediaToPlay?.type === 'schedule' && selectSoundSource(state) !== 'device'
    ? mediaToPlay.id
    : undefined;
}

/** The queue holds an hour of music: the next slot of a schedule would begin that late. One at a time in a window. */
export function useScheduleSlots(): void {
  const dispatch = useAppDispatch();
  const scheduleId = useAppSelector(selectScheduleId);
  const generation = useAppSelector(({ player }) => player.generation);

  useEffect(() => {
    if (!scheduleId) return;
    let queued: string | undefined;
    const check = async () => {
      // The queue goes on, and an outage of days would fill the log.
      if (isOffline()) return;
      const planned = await dispatch(findPlannedMusic(scheduleId)).catch(() => undefined);
      if (!planned || planned === queued) return;
      const isRenewed = !queued || (await dispatch(renewQueue())).payload;
      if (isRenewed) queued = planned;
    };
    void check();
    const timer = setInterval(() => void check(), CHECK_MS);
    return () => clearInterval(timer);
  }, [dispatch, scheduleId, generation]);
}
