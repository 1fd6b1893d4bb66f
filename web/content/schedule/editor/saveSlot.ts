/*
 * Saves or deletes the slot that is open in the editor, then brings the store up to date with the
 * service. Saving turns the slot back into form values, sends just the fields that differ, and
 * asks first whether the new time is free. The create, edit and delete requests go through
 * `inSlotOrder` with the id of the schedule. The editor closes after a success, or when a save
 * finds that the slot is gone. Both thunks do nothing while no schedule is loaded.
 */
import i18next from 'i18next';
import { selectMyStations } from '../../../core/library/librarySelectors';
import { logError } from '../../../core/log';
import { editScheduleModalActions } from '../../../core/modals/editScheduleModalSlice';
import { allowGone } from '../../../core/pages/leaveIfGone';
import { pickEdits } from '../../../core/requests/edits';
import { deleteTimeSlot, slotSaved } from '../../../core/schedules/scheduleActions';
import { inSlotOrder, refreshTimeslots } from '../../../core/schedules/scheduleOperations';
import { schedulesApi } from '../../../core/schedules/schedulesApi';
import { resolveAccountTimezone } from '../../../core/schedules/scheduleSelectors';
import type {
  PendingTimeSlot,
  TimeSlot,
  TimeSlotChanges,
  Weekday,
} from '../../../core/schedules/scheduleTypes';
import { getErrorReason, getErrorStatus } from '../../../core/service/apiError';
import type { AppThunk } from '../../../core/store/storeTypes';
import { showErrorToast, showSuccessToast } from '../../../core/toasts';
import { checkIsFree } from '../calendar/slotChanges';
import { toStoredHour } from './timeValues';

export type SlotValues = { music?: string; days: Weekday[]; startTime: string; endTime: string };

/**
 * Gives a slot the shape of the form, so that `saveSlot` can compare the two. A station wins over
 * a playlist, and hours lose their seconds: "08:30:00" becomes "08:30". A pending slot without a
 * time gives empty texts.
 */
export const readValues = ({
  station,
  playlist,
  days,
  timeSlot,
}: TimeSlot | PendingTimeSlot): SlotValues => ({
  music: station ?? playlist ?? undefined,
  days: days ?? [],
  startTime: timeSlot?.start.hour.slice(0, 5) ?? '',
  endTime: timeSlot?.end.hour.slice(0, 5) ?? '',
});

/**
 * Puts start and end into one field, so that they are saved together. Otherwise one user's start could be combined with
 * another user's end.
 */
const withHours = ({ startTime, endTime, ...values }: SlotValues) => ({
  ...values,
  hours: { startTime, endTime },
});

const t = (key: string) => i18next.t(key, { ns: 'schedule' });

/** Closes the editor, unless the user has opened it again meanwhile. */
const closeEditorOf =
  (slot: TimeSlot | PendingTimeSlot): AppThunk =>
  (dispatch, getState) => {
    // Compares the objects, not their ids: an editor that holds another slot object by now stays
    // open.
    if (getState().editScheduleModal.timeslot === slot) {
      dispatch(editScheduleModalActions.setTimeslot({ timeslot: null }));
    }
  };

export const saveSlot =
  (slot: TimeSlot | PendingTimeSlot, values: SlotValues): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const scheduleId = getState().schedule.schedule?.id;
    if (!scheduleId) return;
    // A new slot has no id and is compared with an empty object, so its values count as edits. For
    // an existing slot, moving just the end from 10:00 to 11:00 gives `hours` with both times,
    // while `music` and `days` stay undefined.
    const { music, days, hours } = pickEdits(slot.id ? withHours(readValues(slot)) : {}, withHours(values));
    // The slot's current station may be missing from the user's stations.
    const isStation =
      slot.station === music || selectMyStations(getState()).some(station => station.id === music);
    // Setting a station clears the playlist and the other way round, so that a slot doesn't keep
    // both. Unedited fields are left out entirely, because the number of keys decides below
    // whether a request is needed.
    const changes: TimeSlotChanges = {
      ...(music && (isStation ? { station: music, playlist: null } : { station: null, playlist: music })),
      ...(days && { days }),
      ...(hours && {
        timeSlot: {
          timezone: resolveAccountTimezone(getState()),
          start: { hour: toStoredHour(hours.startTime, slot.timeSlot?.start.hour) },
          end: { hour: toStoredHour(hours.endTime, slot.timeSlot?.end.hour) },
        },
      }),
    };
    // Lays the changes over the slot, so that the check sees the slot as it would be after saving.
    // If the time is taken, nothing is sent and the editor stays open.
    if (!dispatch(checkIsFree({ ...slot, ...changes }))) return;
    let saved: TimeSlot | undefined;
    try {
      saved = await inSlotOrder(scheduleId, async () => {
        if (!slot.id) return schedulesApi.createTimeslot(scheduleId, changes);
        // Without changes no request is sent, but the save still ends as a success and closes the
        // editor.
        if (Object.keys(changes).length > 0) await schedulesApi.editTimeslot(scheduleId, slot.id, changes);
        return slot;
      });
    } catch (error) {
      logError('Failed to update slot', error);
      // Another user may have changed the schedule.
      void dispatch(refreshTimeslots(scheduleId));
      if (!slot.id) return showErrorToast(t('Failed to create slot'));
      // Other failures leave the editor open, so that the values aren't lost. After a 404 there is
      // nothing left to edit, so the editor closes.
      if (getErrorStatus(error) !== 404) return showErrorToast(t('Failed to update slot'));
      showErrorToast(t('This time slot no longer exists'));
      return dispatch(closeEditorOf(slot));
    }
    showSuccessToast(t(slot.id ? 'Slot updated successfully' : 'Slot created successfully'));
    dispatch(closeEditorOf(slot));
    // Must finish before `slotSaved`, or the reloaded list could replace the saved slot again.
    await dispatch(refreshTimeslots(scheduleId));
    // The service may not list the change yet.
    if (saved) dispatch(slotSaved({ scheduleId, timeslot: saved, changes }));
  };

export const deleteEditedSlot =
  (slot: TimeSlot): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const scheduleId = getState().schedule.schedule?.id;
    if (!scheduleId) return;
    try {
      await inSlotOrder(scheduleId, () => allowGone(schedulesApi.deleteTimeslot(scheduleId, slot.id)));
    } catch (error) {
      logError('Failed to delete slot', error);
      // Not awaited, so the error toast appears at once. The editor stays open after a failure.
      void dispatch(refreshTimeslots(scheduleId));
      return showErrorToast(getErrorReason(error) ?? t('Failed to delete slot'));
    }
    dispatch(closeEditorOf(slot));
    dispatch(deleteTimeSlot({ id: slot.id }));
    showSuccessToast(t('Slot deleted successfully'));
  };
