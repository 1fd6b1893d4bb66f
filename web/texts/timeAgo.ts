const UNITS = [
  { unit: 'year', seconds: 365 * 86_400 },
  { unit: 'month', seconds: 30 * 86_400 },
  { unit: 'week', seconds: 7 * 86_400 },
  { unit: 'day', seconds: 86_400 },
  { unit: 'hour', seconds: 3600 },
  { unit: 'minute', seconds: 60 },
] as const;

/** Cached, because creating a format is slow, and lists need dozens. */
const formats = new Map<string, Intl.RelativeTimeFormat>();

function formatOf(language: string) {
  const format = formats.get(language) ?? new Intl.RelativeTimeFormat(language);
  formats.set(language, format);
  return format;
}

/** "3 days ago" in the given language, "now" during the first minute. */
export function timeAgo(date: string | number | Date, language: string, now = Date.now()): string {
  const passed = (now - new Date(date).getTime()) / 1000;
  if (Number.isNaN(passed)) return '';
  const largest = UNITS.find(({ seconds }) => passed >= seconds);
  if (!largest) return new Intl.RelativeTimeFormat(language, { numeric: 'auto' }).format(0, 'second');
  return formatOf(language).format(-Math.floor(passed / largest.seconds), largest.unit);
}
