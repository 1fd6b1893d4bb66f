import { apiClient } from '../service/apiClient';
import { apiPath } from '../service/apiPath';
import { readRecords } from '../service/readRecords';
import { mainStore } from '../store/mainStore';
import { contentCreated } from '../store/serviceEvents';
import { normalizeSchedule } from './scheduleRecords';
import type { Schedule, TimeSlot, TimeSlotChanges, TimeSlotFields } from './scheduleTypes';

type ServedSchedule = Parameters<typeof normalizeSchedule>[0];

type ScheduleOptions = { description?: string; addPermissions?: boolean };

async function create(path: string, body: object, isAllowed = false) {
  const schedule = normalizeSchedule(await apiClient.post<ServedSchedule>(path, body));
  mainStore().dispatch(contentCreated({ type: 'schedule', id: schedule.id, isAllowed }));
  return schedule;
}

/** The service calls schedules calendars. */
export const schedulesApi = {
  fetchMySchedules: async () =>
    readRecords(await apiClient.get<ServedSchedule[]>('/calendars'), normalizeSchedule),
  fetchSchedule: async (id: string) =>
    normalizeSchedule(await apiClient.get<ServedSchedule>(apiPath`/calendars/${id}`)),

  createSchedule: (name: string, options: ScheduleOptions = {}) =>
    create('/calendars', { description: '', addPermissions: true, ...options, name }),
  editSchedule: (id: string, changes: Partial<Pick<Schedule, 'name' | 'description'>>) =>
    apiClient.patch(apiPath`/calendars/${id}`, changes),
  deleteSchedule: (id: string) => apiClient.delete(apiPath`/calendars/${id}`),
  duplicateSchedule: (id: string, body: { addPermissions?: boolean }) =>
    create(apiPath`/calendars/${id}/duplicate`, body, true),

  fetchScheduleTimeslots: (id: string) => apiClient.get<TimeSlot[]>(apiPath`/timeslots/calendar/${id}`),
  createTimeslot: (scheduleId: string, slot: TimeSlotFields) =>
    apiClient.post<TimeSlot>(apiPath`/calendars/${scheduleId}/timeslots`, slot),
  editTimeslot: (scheduleId: string, slotId: string, changes: TimeSlotChanges) =>
    apiClient.patch(apiPath`/calendars/${scheduleId}/timeslots/${slotId}`, changes),
  deleteTimeslot: (scheduleId: string, slotId: string) =>
    apiClient.delete(apiPath`/calendars/${scheduleId}/timeslots/${slotId}`),
};
