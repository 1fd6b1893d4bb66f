import { findPlannedMedia } from '../../core/schedules/plannedMedia';
import { inSlotOrder, refreshTimeslots } from '../../core/schedules/scheduleOperations';
import { isOffline } from '../../core/service/network';
import { withTimeout } from '../../core/service/outages';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import { mainStore } from '../../core/store/mainStore';
import type { QueuedTrack } from '../state/playerTypes';

/**
 * The service chooses by the slot that holds when it is asked. What a change of slots has overtaken on its way is
 * asked for again, so that everything in the queue is known by its slot.
 */
export async function fetchForSlot(
  scheduleId: string,
  ask: () => Promise<QueuedTrack[] | null>,
): Promise<QueuedTrack[] | null> {
  const { dispatch, getState } = mainStore();
  // An edit that is being saved counts in the page already, and not yet at the service.
  const editing = inSlotOrder(scheduleId, () => Promise.resolve());
  await withTimeout(editing, TIMEOUT_MS.optional).catch(() => {});
  const askedAt = Date.now();
  // Without an answer the slots count that were read before.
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
