import { findPlannedMedia } from '../../core/schedules/plannedMedia';
import { inSlotOrder, refreshTimeslots } from '../../core/schedules/scheduleOperations';
import { isOffline } from '../../core/service/network';
import { withTimeout } from '../../core/service/outages';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import { mainStore } from '../../core/store/mainStore';
import type { QueuedTrack } from '../state/playerTypes';

/**
 * The service returns tracks for the slot that is current when it gets the request. If the slot changes before the
 * response, they are requested again, so that `slotMediaId` is always right.
 */
export async function fetchForSlot(
  scheduleId: string,
  ask: () => Promise<QueuedTrack[] | null>,
): Promise<QueuedTrack[] | null> {
  const { dispatch, getState } = mainStore();
  // The service chooses the tracks by the saved slots. So this waits while edits of the slots are being saved.
  const editing = inSlotOrder(scheduleId, () => Promise.resolve());
  await withTimeout(editing, TIMEOUT_MS.optional).catch(() => {});
  const askedAt = Date.now();
  // If this request fails, the known slots are used.
  const reading = isOffline()
    ? undefined
    : withTimeout(dispatch(refreshTimeslots(scheduleId)), TIMEOUT_MS.optional).catch(() => {});
  const [batch] = await Promise.all([ask(), reading]);
  const planned = findPlannedMedia(getState(), scheduleId);
  if (planned?.id !== findPlannedMedia(getState(), scheduleId, askedAt)?.id)
    return fetchForSlot(scheduleId, ask);
  if (planned === null) return [];
  return batch && batch.map(track => ({ ...track, slotMediaId: planned?.id }));
}
