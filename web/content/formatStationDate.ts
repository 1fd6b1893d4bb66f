import i18next from 'i18next';

/** Returns "14 Feb 2025, 08:30" in the format of the interface language; undefined for an invalid date. */
export function formatStationDate(date = ''): string | undefined {
  const time = Date.parse(date);
  // Plain "en" would put the month first.
  const locale = i18next.language === 'en' ? 'en-GB' : i18next.language;
  const format = new Intl.DateTimeFormat(locale, { dateStyle: 'medium', timeStyle: 'short' });
  return Number.isNaN(time) ? undefined : format.format(time);
}
