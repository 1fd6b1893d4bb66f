// Times of day as texts: "08:30". On a date they could fall into the hour that a change to summer time skips.

const LAST_MINUTE = '23:59';

const TYPED_TIME = /^(\d{1,2})(?:[:.,h ]?(\d\d))? ?(?:([ap])\.?m\.?)?$/i;

/** What people type for a time: "9", "9:00", "0900", "9.30", "9 pm". Null for what is none. */
export function readTime(text = ''): string | null {
  const [, typed = 'none', minutes = '00', half] = TYPED_TIME.exec(text.trim()) ?? [];
  const hours = half ? (Number(typed) % 12) + (/p/i.test(half) ? 12 : 0) : typed;
  const time = `${String(hours).padStart(2, '0')}:${minutes}`;
  // The end of a day is its last minute, which is meant whole.
  if (time === '24:00') return LAST_MINUTE;
  return /^([01]\d|2[0-3]):[0-5]\d$/.test(time) ? time : null;
}

const STEP = 5;

/** All that are offered, with the end of the day. */
export const TIMES = [
  ...Array.from({ length: (24 * 60) / STEP }, (_, step) => {
    const [hours, minutes] = [Math.floor((step * STEP) / 60), (step * STEP) % 60];
    return [hours, minutes].map(part => String(part).padStart(2, '0')).join(':');
  }),
  LAST_MINUTE,
];

/** Those that a list begins with, so that the evening is not far from the morning. */
export const isUsual = (time: string) => /(00|15|30|45|59)$/.test(time);

const digitsOf = (text: string) => text.replace(/\D/g, '');

/** Whether somebody who has typed so far may mean this time: "1" may become "10:30", "01:30" or "1 pm". */
export const mayBecome = (typed: string, time: string) =>
  /[ap]/i.test(typed)
    ? time === readTime(typed)
    : [digitsOf(typed), `0${digitsOf(typed)}`].some(start => digitsOf(time).startsWith(start));

/** Where most shops begin, if nothing else is known. */
const OPENING = '08:00';

/** How many of the listed times come before this one. */
export const findPlace = (times: readonly string[], text: string) =>
  times.filter(time => time < (readTime(text) ?? OPENING)).length;

export function findNeighbour(times: readonly string[], text: string, isNext: boolean): string | undefined {
  const place = findPlace(times, text);
  const isThere = times[place] === readTime(text);
  if (!isNext) return times[place - 1];
  return times[isThere ? place + 1 : place];
}

/** As slots are stored. What was left alone keeps its seconds; the last minute is meant whole. */
export function toStoredHour(text: string, before: string | undefined): string {
  const time = readTime(text) ?? '';
  if (before?.startsWith(time)) return before;
  return time === LAST_MINUTE ? `${time}:59` : `${time}:00`;
}
