import type { Dayjs } from 'dayjs';
import { dateLib } from '../../../core/schedules/dateLib';
import { atReference } from '../calendar/referenceWeek';
import { readHour } from '../slotRules';

const TIME = /^([01]\d|2[0-3]):[0-5]\d(:[0-5]\d)?$/;

/**
 * For time fields; null for a text that is no time. Not on the day of today, which may lack an hour: that of a
 * change to summer time.
 */
export const parseTimeValue = (text = ''): Dayjs | null =>
  TIME.test(text) ? dateLib(atReference(0, readHour(text))) : null;

const MINUTE_STEP = 5;
const range = (from: number, to: number) =>
  Array.from({ length: Math.max(0, to - from) }, (_, at) => from + at);

/** What the field of the start may not offer. An hour without a minute left is none. */
export const timesFrom = (end: Dayjs | null | undefined) => ({
  disabledHours: () => (end ? range(end.hour() + (end.minute() > 0 ? 1 : 0), 24) : []),
  disabledMinutes: (hour: number) => (end && hour === end.hour() ? range(end.minute(), 60) : []),
});

/** The same for the end. */
export const timesUpTo = (start: Dayjs | null | undefined) => ({
  disabledHours: () => (start ? range(0, start.hour() + (start.minute() >= 60 - MINUTE_STEP ? 1 : 0)) : []),
  disabledMinutes: (hour: number) => (start && hour === start.hour() ? range(0, start.minute() + 1) : []),
});
