/*
 * Opens the slot editor with a music item that was clicked or dropped, and leaves saving the slot
 * to the editor. It checks the permission first, then finds the item's id in the library, and for
 * a drop also checks that the time is free. Each of these steps can end the attempt before the
 * editor opens.
 */
import { requirePermission } from '../../../core/auth/permissions';
import { takeIntoLibrary } from '../../../core/library/takeIntoLibrary';
import { logError } from '../../../core/log';
import { editScheduleModalActions } from '../../../core/modals/editScheduleModalSlice';
import { resolveAccountTimezone } from '../../../core/schedules/scheduleSelectors';
import type { AppThunk } from '../../../core/store/storeTypes';
import { showGeneralError } from '../../../core/toasts';
import { buildPendingSlot } from '../calendar/referenceWeek';
import { checkIsFree } from '../calendar/slotChanges';
import type { SidebarMediaItem } from './sidebarItems';

/**
 * Two hours in milliseconds. The preview during a drag uses it too, so both have the same length.
 */
export const DROPPED_MS = 2 * 60 * 60 * 1000;

type PlannedItem = Pick<SidebarMediaItem, 'id' | 'type' | 'preMadeId'>;

/** Resolves to the item's id in the library, after adding a pre-made item to it. Undefined if that failed. */
const resolveScheduledMediaId =
  ({ id, type, preMadeId }: PlannedItem): AppThunk<Promise<string | undefined>> =>
  async dispatch => {
    // Without `preMadeId`, the id is already the one in the library.
    if (!preMadeId) return id;
    try {
      return (await dispatch(takeIntoLibrary(type, preMadeId))).id;
    } catch (error) {
      logError('Failed to add media to library before scheduling', error);
      showGeneralError();
      return undefined;
    }
  };

/** Opens the slot editor with the item. `start` is when a new slot of two hours begins. */
export const planItem =
  (item: PlannedItem, start?: Date): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!requirePermission('schedule:edit')) return;
    const scheduleId = getState().schedule.schedule?.id;
    const mediaId = await dispatch(resolveScheduledMediaId(item));
    // Adding to the library takes a while, and the user may have opened another schedule
    // meanwhile. The item was not meant for that one.
    if (!mediaId || getState().schedule.schedule?.id !== scheduleId) return;
    // A drop at 14:00 gives a range until 16:00. A click has no start, so `range` and `place` stay
    // undefined, the check is skipped, and the editor opens with the music alone.
    const range = start && { start, end: new Date(start.getTime() + DROPPED_MS) };
    const place = range && buildPendingSlot(range, resolveAccountTimezone(getState()));
    if (place && !dispatch(checkIsFree(place))) return;
    const music =
      item.type === 'station' ? { station: mediaId, playlist: null } : { station: null, playlist: mediaId };
    dispatch(editScheduleModalActions.setTimeslot({ timeslot: { ...music, ...place } }));
  };
