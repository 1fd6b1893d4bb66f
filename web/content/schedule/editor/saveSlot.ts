import i18next from 'i18next';
import { selectMyPlaylists, selectMyStations } from '../../../core/library/librarySelectors';
import { logError } from '../../../core/log';
import { editScheduleModalActions } from '../../../core/modals/editScheduleModalSlice';
import { allowGone } from '../../../core/pages/leaveIfGone';
import { keepOtherEdits } from '../../../core/requests/keepOtherEdits';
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
import { WEEKDAYS } from '../../../core/schedules/slotClock';
import { getErrorReason } from '../../../core/service/apiError';
import type { AppThunk } from '../../../core/store/storeTypes';
import { showErrorToast, showSuccessToast } from '../../../core/toasts';
import { checkIsFree } from '../calendar/slotChanges';
import { toStoredHour } from './timeValues';

export type SlotValues = { music?: string; days: Weekday[]; startTime: string; endTime: string };

export const readValues = ({
  station,
  playlist,
  days,
  timeSlot,
}: TimeSlot | PendingTimeSlot): SlotValues => ({
  music: station ?? playlist ?? undefined,
  // Some records have them in other letters.
  days: WEEKDAYS.filter(day => days?.some(each => each.toLowerCase() === day)),
  startTime: timeSlot?.start.hour.slice(0, 5) ?? '',
  endTime: timeSlot?.end.hour.slice(0, 5) ?? '',
});

/** Begin and end belong together: one of ours and one of somebody else's would make a slot that nobody has planned. */
const withHours = ({ startTime, endTime, ...values }: SlotValues) => ({
  ...values,
  hours: { startTime, endTime },
});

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
  (id = '', slot: TimeSlot | PendingTimeSlot): AppThunk<Pick<TimeSlotFields, 'station' | 'playlist'>> =>
  (_, getState) => {
    const isOneOf = (items: readonly { id: string }[]) => items.some(item => item.id === id);
    const isStation =
      isOneOf(selectMyStations(getState())) ||
      (!isOneOf(selectMyPlaylists(getState())) && slot.station === id);
    return isStation ? { station: id, playlist: null } : { station: null, playlist: id };
  };

/** Another computer may have deleted what is being edited here. Answers whether that is so. */
export const closeIfGone =
  (slot: TimeSlot | PendingTimeSlot): AppThunk<boolean> =>
  (dispatch, getState) => {
    const { loading, timeslots } = getState().schedule;
    if (!slot.id || loading || timeslots.some(({ id }) => id === slot.id)) return false;
    showErrorToast(t('This time slot no longer exists'));
    dispatch(closeEditorOf(slot));
    return true;
  };

export const saveSlot =
  (slot: TimeSlot | PendingTimeSlot, values: SlotValues): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const scheduleId = getState().schedule.schedule?.id;
    if (!scheduleId) return;
    if (slot.id) await dispatch(refreshTimeslots(scheduleId));
    if (dispatch(closeIfGone(slot))) return;
    const now = getState().schedule.timeslots.find(({ id }) => id === slot.id) ?? slot;
    const { music, days, hours } = keepOtherEdits(
      withHours(readValues(slot)),
      withHours(values),
      withHours(readValues(now)),
    );
    const fields: TimeSlotFields = {
      ...dispatch(findMusic(music, now)),
      days,
      timeSlot: {
        timezone: resolveAccountTimezone(getState()),
        start: { hour: toStoredHour(hours.startTime, now.timeSlot?.start.hour) },
        end: { hour: toStoredHour(hours.endTime, now.timeSlot?.end.hour) },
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
      await dispatch(refreshTimeslots(scheduleId));
      if (dispatch(closeIfGone(slot))) return;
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
      await inSlotOrder(scheduleId, () => allowGone(schedulesApi.deleteTimeslot(scheduleId, slot.id)));
    } catch (error) {
      logError('Failed to delete slot', error);
      void dispatch(refreshTimeslots(scheduleId));
      return showErrorToast(getErrorReason(error) ?? t('Failed to delete slot'));
    }
    dispatch(closeEditorOf(slot));
    dispatch(deleteTimeSlot({ id: slot.id }));
    showSuccessToast(t('Slot deleted successfully'));
  };
