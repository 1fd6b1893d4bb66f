// Times of day are texts such as "08:30". A `Date` could be in the hour that is skipped when daylight saving starts.

const LAST_MINUTE = '23:59';

const TYPED_TIME = /^(\d{1,2})(?:[:.,h ]?(\d\d))? ?(?:([ap])\.?m\.?)?$/i;

/** Reads a typed time, such as "9", "9:00", "0900", "9.30" or "9 pm". Null if it is invalid. */
export function readTime(text = ''): string | null {
  const [, typed = 'none', minutes = '00', half] = TYPED_TIME.exec(text.trim()) ?? [];
  const hours = half ? (Number(typed) % 12) + (/p/i.test(half) ? 12 : 0) : typed;
  const time = `${String(hours).padStart(2, '0')}:${minutes}`;
  // Slots until midnight end in the last minute of the day.
  if (time === '24:00') return LAST_MINUTE;
  return /^([01]\d|2[0-3]):[0-5]\d$/.test(time) ? time : null;
}

const STEP_MINUTES = 5;

/** All times that a field suggests: every five minutes, and 23:59 for slots until midnight. */
export const TIMES = [
  ...Array.from({ length: (24 * 60) / STEP_MINUTES }, (_, step) => {
    const [hours, minutes] = [Math.floor((step * STEP_MINUTES) / 60), (step * STEP_MINUTES) % 60];
    return [hours, minutes].map(part => String(part).padStart(2, '0')).join(':');
  }),
  LAST_MINUTE,
];

/** Whether the list shows a time before the user types: only quarter hours and 23:59, to keep the list short. */
export const isUsual = (time: string) => /(00|15|30|45|59)$/.test(time);

const digitsOf = (text: string) => text.replace(/\D/g, '');

/** Whether the typed text may be the beginning of this time: "1" fits "10:30" and "01:30". */
export const mayBecome = (typed: string, time: string) =>
  /[ap]/i.test(typed)
    ? time === readTime(typed)
    : [digitsOf(typed), `0${digitsOf(typed)}`].some(start => digitsOf(time).startsWith(start));

/** If the field is empty, the list scrolls to this time, because most shops open then. */
const OPENING = '08:00';

/** Returns the index of a time in a sorted list, or the index where it would be. */
export const findPlace = (times: readonly string[], text: string) =>
  times.filter(time => time < (readTime(text) ?? OPENING)).length;

export function findNeighbour(times: readonly string[], text: string, isNext: boolean): string | undefined {
  const place = findPlace(times, text);
  const isThere = times[place] === readTime(text);
  if (!isNext) return times[place - 1];
  return times[isThere ? place + 1 : place];
}

/** Returns the time as the service stores it. An unchanged time keeps its seconds, and 23:59 becomes 23:59:59. */
export function toStoredHour(text: string, before: string | undefined): string {
  const time = readTime(text) ?? '';
  if (before?.startsWith(time)) return before;
  return time === LAST_MINUTE ? `${time}:59` : `${time}:00`;
}
