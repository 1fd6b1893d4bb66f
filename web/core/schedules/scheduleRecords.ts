/*
 * Turns schedules and slots as served into the records that the store holds. Both readers settle
 * on one id and fill gaps with defaults, but a schedule is returned in any case, while an unusable
 * slot is dropped.
 */
import type { Served } from '../tracks/trackTypes';
import type { Schedule, TimeSlot } from './scheduleTypes';
import { WEEKDAYS } from './slotClock';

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

type ServedSlot = Served<Omit<TimeSlot, 'days'> & { _id: string; days: string[] }>;

/** Leaves out slots without an id, days or hours, which can't be played or edited. */
export const readSlots = (served: readonly ServedSlot[]): TimeSlot[] =>
  served.flatMap(slot => {
    const { _id, id = _id, station = null, playlist = null, timeSlot } = slot;
    // Going through WEEKDAYS gives the order of the week, lower case and no duplicates: ['Friday',
    // 'MONDAY', 'friday'] becomes ['monday', 'friday'].
    const days = WEEKDAYS.filter(day => slot.days?.some(each => each.toLowerCase() === day));
    if (!id || days.length === 0 || !timeSlot?.start?.hour || !timeSlot.end?.hour) return [];
    return { ...slot, id, station, playlist, days, timeSlot };
  });
