import type { Loads } from '../store/followLoad';

export type Weekday = 'monday' | 'tuesday' | 'wednesday' | 'thursday' | 'friday' | 'saturday' | 'sunday';

export type Schedule = {
  _id: string;
  id: string;
  type: 'SCHEDULE';
  name: string;
  description: string;
  coverImage?: undefined; // all schedules share one picture
  timeSlots: TimeSlot[]; // mostly empty: the slots have their own endpoint
  __v: number;
  createdBy: string;
};

export type SlotHours = {
  timezone: string; // IANA name
  start: { hour: string }; // "HH:mm:ss"
  end: { hour: string }; // at or before the start: runs past midnight
};

/** One of station and playlist is set; the slot repeats on each of its days. */
type TimeSlotFields = {
  station: string | null;
  playlist: string | null;
  days: Weekday[];
  timeSlot: SlotHours;
};

export type TimeSlot = TimeSlotFields & { id: string };

/** The initial values of a new slot in the editor. */
export type PendingTimeSlot = Partial<TimeSlotFields> & { id?: undefined };

/** Fields that are missing stay unchanged. */
export type TimeSlotChanges = Partial<TimeSlotFields>;

export type ScheduleState = {
  timeslots: TimeSlot[];
  /** By schedule id. The player needs the slots of the playing schedule, which may not be the open one. */
  slotsById: Record<string, TimeSlot[]>;
  schedule: Schedule | null;
  openId: string | null; // requested last: responses for other schedules are ignored
  loading: boolean;
  isShiftedLayout: boolean;
  loads: Loads<'schedule'>;
};
