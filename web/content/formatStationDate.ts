import i18next from 'i18next';

/** "14 Feb 2025, 08:30" as the interface language writes it; undefined when there is no such date. */
export function formatStationDate(date = ''): string | undefined {
  const time = Date.parse(date);
  // The day comes first in English, too.
  const locale = i18next.language === 'en' ? 'en-GB' : i18next.language;
  const format = new Intl.DateTimeFormat(locale, { dateStyle: 'medium', timeStyle: 'short' });
  return Number.isNaN(time) ? undefined : format.format(time);
}
