/*
 * Loads schedules and their slots and sends slot edits to the service. An edit or deletion changes
 * the store first and sends its request afterwards; if that is refused, the slots are reloaded and
 * the result replaces what was shown too early. Slot requests for one schedule share a queue,
 * while the schedule record is requested outside it.
 */
import { inOrder } from '../requests/inOrder';
import { startLatest } from '../requests/latest';
import { settleAll } from '../requests/settleAll';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { deleteTimeSlot, updateSlotData } from './scheduleActions';
import { schedulesApi } from './schedulesApi';
import {
  resolveAccountTimezone,
  selectNeedsTimeslotTimezoneSync,
  selectSlotsInOtherTimezone,
} from './scheduleSelectors';
import type { TimeSlotChanges } from './scheduleTypes';

/** Edits and reloads of a schedule's slots run one after another, so that a reload contains all earlier edits. */
export const inSlotOrder = <T>(scheduleId: string, task: () => Promise<T>) =>
  inOrder(`slots ${scheduleId}`, task);

const loadSlots = (scheduleId: string) =>
  inSlotOrder(scheduleId, () => schedulesApi.fetchScheduleTimeslots(scheduleId));

/**
 * Only the slots wait for their queue. If either request fails, the whole load is rejected and
 * neither part reaches the store.
 */
const loadAll = async (id: string) => {
  const [schedule, timeslots] = await Promise.all([schedulesApi.fetchSchedule(id), loadSlots(id)]);
  return { schedule, timeslots };
};

export const fetchSchedule = createAppAsyncThunk('schedule/fetchSchedule', loadAll);
export const refresh = createAppAsyncThunk('schedule/refresh', loadAll);
export const refreshSchedule = createAppAsyncThunk('schedule/refreshSchedule', schedulesApi.fetchSchedule);
export const refreshTimeslots = createAppAsyncThunk('schedule/refreshTimeslots', loadSlots);

const messageOf = (error: unknown) => (error instanceof Error ? error.message : error);

/** Shows the edit at once. If it can't be saved, the slots are reloaded. */
export const updateSlot = createAppAsyncThunk(
  'schedule/updateSlot',
  async ({ id, data }: { id: string; data: TimeSlotChanges }, { getState, dispatch, rejectWithValue }) => {
    // Read before the first await: the request and a reload then keep using this schedule's id,
    // even if the user opens another schedule meanwhile.
    const { schedule, timeslots } = getState().schedule;
    const slot = timeslots.find(timeslot => timeslot.id === id);
    if (!schedule || !slot) return rejectWithValue('The time slot is no longer there');
    // A field that `data` lacks keeps its value: with only `days` given, the hours, station and
    // playlist are those of the old slot.
    const timeslot = { ...slot, ...data, id };
    dispatch(updateSlotData({ timeslot }));
    // Counted per slot, so edits of different slots don't compete. An older edit must not put its
    // values over those of a newer one.
    const isLatest = startLatest(`slot ${id}`);
    try {
      const { days, timeSlot } = data;
      await inSlotOrder(schedule.id, () => schedulesApi.editTimeslot(schedule.id, id, { days, timeSlot }));
    } catch (error) {
      // Not awaited, so the caller learns of the failure at once. The reload queues behind edits
      // that are already waiting.
      void dispatch(refreshTimeslots(schedule.id));
      return rejectWithValue(messageOf(error));
    }
    // The reload after an earlier, failed edit may have removed this one from the page.
    if (isLatest()) dispatch(updateSlotData({ timeslot }));
    return timeslot;
  },
);

export const deleteSlot = createAppAsyncThunk(
  'schedule/deleteSlot',
  async ({ id }: { id: string }, { getState, dispatch }) => {
    const scheduleId = getState().schedule.schedule?.id;
    if (!scheduleId) return;
    dispatch(deleteTimeSlot({ id }));
    try {
      await inSlotOrder(scheduleId, () => schedulesApi.deleteTimeslot(scheduleId, id));
      // Repeated because a reload that was queued before the deletion may have put the slot back
      // in the meantime.
      dispatch(deleteTimeSlot({ id }));
    } catch {
      void dispatch(refreshTimeslots(scheduleId));
    }
  },
);

/** Sets the account's time zone in all slots. Their hours stay the same. */
export const syncTimeslotTimezones = createAppAsyncThunk(
  'schedule/syncTimeslotTimezones',
  async (_: void, { getState, dispatch, rejectWithValue }) => {
    const scheduleId = getState().schedule.schedule?.id;
    if (!scheduleId) return;
    // The condition below holds only if the account has a time zone of its own, so the fallbacks
    // of this selector, the first slot and the browser, aren't reached here.
    const timezone = resolveAccountTimezone(getState());
    // Collected before the dispatches: after them the slots already carry the new time zone, and
    // the selector would find none.
    const changed = selectSlotsInOtherTimezone(getState()).map(slot => ({
      ...slot,
      timeSlot: { ...slot.timeSlot, timezone },
    }));
    for (const timeslot of changed) dispatch(updateSlotData({ timeslot }));
    // All edits form one task of the queue, so that no reload can run between them and bring back
    // old time zones.
    const outcomes = await inSlotOrder(scheduleId, () =>
      settleAll(changed, ({ id, days, timeSlot }) =>
        schedulesApi.editTimeslot(scheduleId, id, { days, timeSlot }),
      ),
    );
    const refused = outcomes.find(({ status }) => status === 'rejected');
    // Covers the case without any refusal and also narrows the type, so that `reason` can be read
    // below.
    if (refused?.status !== 'rejected') return;
    void dispatch(refreshTimeslots(scheduleId));
    return rejectWithValue(messageOf(refused.reason));
  },
  { condition: (_, { getState }) => selectNeedsTimeslotTimezoneSync(getState()) },
);
