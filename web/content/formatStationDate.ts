import { dateLib } from '../core/schedules/dateLib';

const LANGUAGES = ['es', 'fr', 'de', 'it', 'nl', 'sv', 'cs'];

/** "14 Feb 2025, 08:30" in the interface language; undefined when there is no such date. */
export function formatStationDate(date: string | undefined, language: string): string | undefined {
  const moment = dateLib(date ?? null);
  if (!moment.isValid()) return undefined;
  const short = language.split('-')[0]?.toLowerCase() ?? '';
  return moment.locale(LANGUAGES.includes(short) ? short : 'en').format('DD MMM YYYY, HH:mm');
}
