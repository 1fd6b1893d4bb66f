import { useEffect } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { isOffline } from '../../core/network';
import type { RootState } from '../../core/rootState';
import { schedulesApi } from '../../core/schedules/schedulesApi';
import { findSlotAt } from '../../core/schedules/slotClock';
import { findZoneTimezone } from '../../core/schedules/zoneClock';
import type { AppThunk } from '../../core/storeTypes';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { CAST_NEXT_LEAD_S } from '../cast/useNextTrackForCast';
import { selectSoundSource } from '../state/playerSelectors';
import { audioEngine } from '../sound/audioEngine';
import { nextTrack, renewQueue } from './queueOperations';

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

/** A cast speaker only tells how far it is. */
const isHeard = ({ player: { casting, currentTime, duration } }: RootState) =>
  casting ? currentTime + CAST_NEXT_LEAD_S < duration : audioEngine.isSounding();

/** `queued` is what was planned when the queue was filled. Gives what it holds now. */
const followPlan =
  (scheduleId: string, queued: string | undefined): AppThunk<Promise<string | undefined>> =>
  async (dispatch, getState) => {
    // The queue goes on, and an outage of days would fill the log.
    if (isOffline()) return queued;
    const planned = await dispatch(findPlannedMusic(scheduleId)).catch(() => undefined);
    const { queue, isQueueOwed } = getState().player;
    const hasRunDry = queue.length === 0 && !isQueueOwed;
    if (!planned || (planned === queued && !hasRunDry)) return queued;
    if (!queued && !hasRunDry) return planned;
    const { payload } = await dispatch(renewQueue());
    if (!payload) return queued;
    // The last slot's music is over.
    if (hasRunDry && getState().player.playing && !isHeard(getState())) void dispatch(nextTrack());
    return planned;
  };

function selectScheduleId(state: RootState) {
  const { mediaToPlay } = state.player;
  return mediaToPlay?.type === 'schedule' && selectSoundSource(state) !== 'device'
    ? mediaToPlay.id
    : undefined;
}

/**
 * The queue holds an hour of music: the next slot of a schedule would begin that late, and after a silence
 * between two slots not at all. One at a time in a window.
 */
export function useScheduleSlots(): void {
  const dispatch = useAppDispatch();
  const scheduleId = useAppSelector(selectScheduleId);
  const generation = useAppSelector(({ player }) => player.generation);

  useEffect(() => {
    if (!scheduleId) return;
    let queued: string | undefined;
    const check = async () => {
      queued = await dispatch(followPlan(scheduleId, queued));
    };
    void check();
    const timer = setInterval(() => void check(), CHECK_MS);
    return () => clearInterval(timer);
  }, [dispatch, scheduleId, generation]);
}
