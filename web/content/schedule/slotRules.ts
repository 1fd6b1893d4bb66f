import type { PendingTimeSlot, TimeSlot } from '../../core/schedules/scheduleTypes';

/** Hours, minutes and seconds; what is missing or unreadable counts as 0. */
export function splitTime(hour = ''): [number, number, number] {
  const [hours, minutes, seconds] = hour.split(':').map(part => Number(part) || 0);
  return [hours ?? 0, minutes ?? 0, seconds ?? 0];
}

function minutesOfDay(hour?: string): number {
  const [hours, minutes] = splitTime(hour);
  return hours * 60 + minutes;
}

/**
 * Returns the first of `slots` that overlaps with the given slot. Seconds don't count, and slots may touch. Slots that
 * run past midnight are not checked.
 */
export function findOverlappingSlot(
  { id, days, timeSlot }: TimeSlot | PendingTimeSlot,
  slots: readonly TimeSlot[],
): TimeSlot | null {
  if (!days?.length || !timeSlot?.start.hour || !timeSlot.end.hour) return null;
  const [start, end] = [minutesOfDay(timeSlot.start.hour), minutesOfDay(timeSlot.end.hour)];
  if (start >= end) return null;
  const isInTheWay = (slot: TimeSlot) => {
    if (slot.id === id || !slot.days.some(day => days.includes(day))) return false;
    const from = minutesOfDay(slot.timeSlot.start.hour);
    const to = minutesOfDay(slot.timeSlot.end.hour);
    return from < to && start < to && from < end;
  };
  return slots.find(isInTheWay) ?? null;
}
