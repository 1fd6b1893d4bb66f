import i18next from 'i18next';
import type { Dayjs } from 'dayjs';
import { getErrorReason } from '../../../core/apiError';
import { selectMyPlaylists, selectMyStations } from '../../../core/library/librarySelectors';
import { logError } from '../../../core/log';
import { editScheduleModalActions } from '../../../core/modals/editScheduleModalSlice';
import { deleteTimeSlot } from '../../../core/schedules/scheduleActions';
import { inSlotOrder, refreshTimeslots } from '../../../core/schedules/scheduleOperations';
import { schedulesApi } from '../../../core/schedules/schedulesApi';
import { resolveAccountTimezone } from '../../../core/schedules/scheduleSelectors';
import type {
  PendingTimeSlot,
  TimeSlot,
  TimeSlotFields,
  Weekday,
} from '../../../core/schedules/scheduleTypes';
import type { AppThunk } from '../../../core/storeTypes';
import { showErrorToast, showSuccessToast } from '../../../core/toasts';
import { checkIsFree } from '../calendar/slotChanges';

export type SlotValues = { music: string; days: Weekday[]; startTime: Dayjs; endTime: Dayjs };

const t = (key: string) => i18next.t(key, { ns: 'schedule' });

/** Another slot may be edited by now. */
const closeEditorOf =
  (slot: TimeSlot | PendingTimeSlot): AppThunk =>
  (dispatch, getState) => {
    if (getState().editScheduleModal.timeslot === slot) {
      dispatch(editScheduleModalActions.setTimeslot({ timeslot: null }));
    }
  };

/** What is not offered, such as music that the current zone may not play, stays what it was. */
const findMusic =
  (id: string, slot: TimeSlot | PendingTimeSlot): AppThunk<Pick<TimeSlotFields, 'station' | 'playlist'>> =>
  (_, getState) => {
    const isOneOf = (items: readonly { id: string }[]) => items.some(item => item.id === id);
    const isStation =
      isOneOf(selectMyStations(getState())) ||
      (!isOneOf(selectMyPlaylists(getState())) && slot.station === id);
    return isStation ? { station: id, playlist: null } : { station: null, playlist: id };
  };

export const saveSlot =
  (
    slot: TimeSlot | PendingTimeSlot,
    { music, days, startTime, endTime }: SlotValues,
  ): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const scheduleId = getState().schedule.schedule?.id;
    if (!scheduleId) return;
    const fields: TimeSlotFields = {
      ...dispatch(findMusic(music, slot)),
      days,
      timeSlot: {
        timezone: resolveAccountTimezone(getState()),
        start: { hour: startTime.format('HH:mm:ss') },
        end: { hour: endTime.format('HH:mm:ss') },
      },
    };
    if (!dispatch(checkIsFree({ ...fields, id: slot.id }))) return;
    try {
      await inSlotOrder<unknown>(scheduleId, () =>
        slot.id
          ? schedulesApi.editTimeslot(scheduleId, slot.id, fields)
          : schedulesApi.createTimeslot(scheduleId, fields),
      );
    } catch (error) {
      logError('Failed to update slot', error);
      // Another computer may have changed the week.
      void dispatch(refreshTimeslots(scheduleId));
      return showErrorToast(t(slot.id ? 'Failed to update slot' : 'Failed to create slot'));
    }
    showSuccessToast(t(slot.id ? 'Slot updated successfully' : 'Slot created successfully'));
    void dispatch(refreshTimeslots(scheduleId));
    dispatch(closeEditorOf(slot));
  };

export const deleteEditedSlot =
  (slot: TimeSlot): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const scheduleId = getState().schedule.schedule?.id;
    if (!scheduleId) return;
    try {
      await inSlotOrder(scheduleId, () => schedulesApi.deleteTimeslot(scheduleId, slot.id));
    } catch (error) {
      logError('Failed to delete slot', error);
      void dispatch(refreshTimeslots(scheduleId));
      return showErrorToast(getErrorReason(error) ?? t('Failed to delete slot'));
    }
    dispatch(deleteTimeSlot({ id: slot.id }));
    showSuccessToast(t('Slot deleted successfully'));
    dispatch(closeEditorOf(slot));
  };
