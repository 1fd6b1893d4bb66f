/*
 * Sends the requests for schedules and their slots and returns what was served as normalized
 * records. Methods that create, copy, edit or delete a schedule also dispatch an event to the main
 * store after the request, so other parts of the state can follow. The slot methods dispatch
 * nothing: their callers have to update the store themselves.
 */
import { reloadAfterFailedCreate } from '../library/reloadAfterFailedCreate';
import { apiClient } from '../service/apiClient';
import { apiPath } from '../service/apiPath';
import { readRecords } from '../service/readRecords';
import { mainStore } from '../store/mainStore';
import { contentCreated, mediaDeleted, mediaEdited } from '../store/serviceEvents';
import { normalizeSchedule, readSlots } from './scheduleRecords';
import type { Schedule, TimeSlotChanges } from './scheduleTypes';

/**
 * Taken from the readers' parameters, so that the types of the responses can't differ from what
 * the readers accept.
 */
type ServedSchedule = Parameters<typeof normalizeSchedule>[0];
type ServedSlot = Parameters<typeof readSlots>[0][number];

type ScheduleOptions = { description?: string; addPermissions?: boolean };

/** In the API of the service, schedules are called "calendars". */
export const schedulesApi = {
  fetchMySchedules: async () =>
    readRecords(await apiClient.get<ServedSchedule[]>('/calendars'), normalizeSchedule),
  fetchSchedule: async (id: string) =>
    normalizeSchedule(await apiClient.get<ServedSchedule>(apiPath`/calendars/${id}`)),

  async createSchedule(name: string, options: ScheduleOptions = {}) {
    // Options replace the defaults, but `name` comes last and can't be replaced: ('A', {
    // addPermissions: false }) sends an empty description, false and 'A'.
    const body = { description: '', addPermissions: true, ...options, name };
    const request = apiClient.post<ServedSchedule>('/calendars', body);
    const schedule = normalizeSchedule(await request.catch(reloadAfterFailedCreate('schedule')));
    mainStore().dispatch(contentCreated({ type: 'schedule', id: schedule.id, item: schedule }));
    return schedule;
  },
  async editSchedule(id: string, changes: Partial<Pick<Schedule, 'name' | 'description'>>) {
    // If the request fails, the await throws and no event is sent, so the store keeps the old
    // values.
    await apiClient.patch(apiPath`/calendars/${id}`, changes);
    mainStore().dispatch(mediaEdited({ type: 'schedule', id, changes }));
  },
  async deleteSchedule(id: string) {
    await apiClient.delete(apiPath`/calendars/${id}`);
    mainStore().dispatch(mediaDeleted({ type: 'schedule', id }));
  },
  async duplicateSchedule(id: string, body: { addPermissions?: boolean }) {
    const path = apiPath`/calendars/${id}/duplicate`;
    const request = apiClient.post<ServedSchedule | undefined>(path, body);
    // The spread turns a missing answer into an empty object; normalizeSchedule reads properties
    // of its argument and would throw on undefined.
    const copy = normalizeSchedule({ ...(await request.catch(reloadAfterFailedCreate('schedule'))) });
    mainStore().dispatch(contentCreated({ type: 'schedule', id: copy.id, item: copy, isAllowed: true }));
  },

  fetchScheduleTimeslots: async (id: string) =>
    readSlots(await apiClient.get<ServedSlot[]>(apiPath`/timeslots/calendar/${id}`)),
  async createTimeslot(scheduleId: string, slot: TimeSlotChanges) {
    const answer = await apiClient.post<ServedSlot | undefined>(
      apiPath`/calendars/${scheduleId}/timeslots`,
      slot,
    );
    // Fields that the answer lacks are taken from the slot that was sent. With no answer at all
    // there is no id, so readSlots drops the slot and the result is undefined.
    return readSlots([{ ...slot, ...answer }])[0];
  },
  editTimeslot: (scheduleId: string, slotId: string, changes: TimeSlotChanges) =>
    apiClient.patch(apiPath`/calendars/${scheduleId}/timeslots/${slotId}`, changes),
  deleteTimeslot: (scheduleId: string, slotId: string) =>
    apiClient.delete(apiPath`/calendars/${scheduleId}/timeslots/${slotId}`),
};
