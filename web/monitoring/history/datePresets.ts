import dayjs, { type Dayjs } from 'dayjs';

type Range = [Dayjs, Dayjs];

/** `textKey`: in the namespace "locations". */
export const DATE_PRESETS: { textKey: string; range: (now: Dayjs) => Range }[] = [
  { textKey: 'Today', range: now => [now.startOf('day'), now] },
  {
    textKey: 'Yesterday',
    range: now => [now.subtract(1, 'day').startOf('day'), now.subtract(1, 'day').endOf('day')],
  },
  // Weeks begin on Monday in all languages.
  { textKey: 'This week', range: now => [now.subtract((now.day() + 6) % 7, 'day').startOf('day'), now] },
  { textKey: 'Last 7 days', range: now => [now.subtract(7, 'day'), now] },
  { textKey: 'Last 15 days', range: now => [now.subtract(15, 'day'), now] },
  { textKey: 'This month', range: now => [now.startOf('month'), now] },
];

/** Extends a range from the start of its first day to the end of its last day. */
export const toWholeDays = ([from, to]: Range): [string, string] => [
  from.startOf('day').toISOString(),
  to.endOf('day').toISOString(),
];

export const isInFuture = (day: Dayjs) => day.isAfter(dayjs(), 'day');
