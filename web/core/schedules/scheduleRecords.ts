import type { Served } from '../tracks/trackTypes';
import type { Schedule } from './scheduleTypes';

export function normalizeSchedule(served: Served<Omit<Schedule, 'coverImage'>>): Schedule {
  const id = served._id || served.id || '';
  return {
    ...served,
    _id: id,
    id,
    type: 'SCHEDULE',
    name: served.name ?? '',
    description: served.description ?? '',
    timeSlots: served.timeSlots ?? [],
    __v: served.__v ?? 0,
    createdBy: served.createdBy ?? '',
  };
}
