/*
 * Carries what the user does with events in the calendar over to the schedule. Positions on screen
 * first pass through `toRealRange`, then become a slot in the account's timezone, and
 * `checkIsFree` has to accept that slot before it is saved or handed to the modal. The thunks take
 * the current slots and the layout from the store when they run, and do their work only if
 * `requirePermission` agrees.
 */
import i18next from 'i18next';
import { requirePermission } from '../../../core/auth/permissions';
import { editScheduleModalActions } from '../../../core/modals/editScheduleModalSlice';
import { deleteSlot, updateSlot } from '../../../core/schedules/scheduleOperations';
import { resolveAccountTimezone } from '../../../core/schedules/scheduleSelectors';
import type { PendingTimeSlot, TimeSlot } from '../../../core/schedules/scheduleTypes';
import type { AppThunk } from '../../../core/store/storeTypes';
import { showErrorToast, showSuccessToast } from '../../../core/toasts';
import { findOverlappingSlot } from '../slotRules';
import { eventSlotId, type CalendarEvent } from './calendarEvents';
import { buildPendingSlot, buildSlotFromRange, cutAtMidnight, type TimeRange } from './referenceWeek';
import { fromShiftedDisplay } from './shiftedLayout';

const t = (key: string) => i18next.t(key, { ns: 'schedule' });

const MINUTE_MS = 60_000;

/** Slots until midnight end at 23:59:59. This rounds their end up, because they may be moved to another time of day. */
const toFullMinute = (date: Date) => new Date(Math.round(date.getTime() / MINUTE_MS) * MINUTE_MS);

/** Converts positions in the calendar into the time when the range plays. */
export function toRealRange(positions: TimeRange, isShifted: boolean): TimeRange {
  // The end is rounded before the cut. A slot of 22:00:00-23:59:59 that is dragged up by two hours
  // arrives with an end of 21:59:59 and gets 22:00:00, while one that still reaches midnight is
  // cut back to 23:59:59.
  const { start, end } = cutAtMidnight({ ...positions, end: toFullMinute(positions.end) });
  if (!isShifted) return { start, end };
  // Cut again, because the converted range may cross midnight although the displayed one didn't.
  return cutAtMidnight({ start: fromShiftedDisplay(start), end: fromShiftedDisplay(end) });
}

/** Shows an error and returns false if another slot plays at the same time. */
export const checkIsFree =
  (slot: TimeSlot | PendingTimeSlot): AppThunk<boolean> =>
  (_, getState) => {
    const isFree = !findOverlappingSlot(slot, getState().schedule.timeslots);
    if (!isFree) showErrorToast(t('Slot overlaps with an existing slot'));
    return isFree;
  };

export const moveEvent =
  (event: CalendarEvent, positions: TimeRange): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { timeslots, isShiftedLayout } = getState().schedule;
    const slot = timeslots.find(({ id }) => id === eventSlotId(event));
    // The slot is checked first, so the user isn't asked for a permission for an event whose slot
    // has left the store.
    if (!slot || !requirePermission('schedule:edit')) return;
    const range = toRealRange(positions, isShiftedLayout);
    const changed = buildSlotFromRange(slot, range, resolveAccountTimezone(getState()));
    if (!dispatch(checkIsFree(changed))) return;
    // The promise of a dispatched async thunk resolves even if the request failed, so the outcome
    // is told by `match` and not by `catch`.
    const outcome = await dispatch(updateSlot({ id: slot.id, data: changed }));
    if (updateSlot.fulfilled.match(outcome)) showSuccessToast(t('Slot updated successfully'));
    else showErrorToast(t('Failed to update slot'));
  };

/**
 * Saves nothing: the pending slot only opens in the modal. Layout and timezone are read inside the
 * callback, so they are those of the moment when it runs.
 */
export const planRange =
  (positions: TimeRange): AppThunk =>
  (dispatch, getState) =>
    void requirePermission('schedule:edit', () => {
      const range = toRealRange(positions, getState().schedule.isShiftedLayout);
      const timeslot = buildPendingSlot(range, resolveAccountTimezone(getState()));
      if (dispatch(checkIsFree(timeslot))) dispatch(editScheduleModalActions.setTimeslot({ timeslot }));
    });

export const openSlot =
  (event: CalendarEvent): AppThunk =>
  (dispatch, getState) => {
    const timeslot = getState().schedule.timeslots.find(({ id }) => id === eventSlotId(event));
    if (!timeslot) return;
    requirePermission('schedule:edit', () => dispatch(editScheduleModalActions.setTimeslot({ timeslot })));
  };

export const removeSlot =
  (event: CalendarEvent): AppThunk =>
  dispatch =>
    void requirePermission('schedule:edit', () => void dispatch(deleteSlot({ id: eventSlotId(event) })));
