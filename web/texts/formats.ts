import i18next from 'i18next';
import { toLanguage, type Language } from './languages';

// A function, because the language may change.
const language = () => toLanguage(i18next.language ?? '') ?? 'en';

export const formatNumber = (value: number, options?: Intl.NumberFormatOptions) =>
  new Intl.NumberFormat(language(), options).format(value);

export const formatDate = (date: string | number | Date, options?: Intl.DateTimeFormatOptions) =>
  new Intl.DateTimeFormat(language(), options).format(new Date(date));

/** Whether the language uses the singular with this number: French also does with 0. */
export const isSingular = (count: number) => new Intl.PluralRules(language()).select(count) === 'one';

/** "1 song", "12 songs" */
export const formatSongs = (count: number) =>
  `${count} ${i18next.t(isSingular(count) ? 'song' : 'songs', { ns: 'playlist', count })}`;

const MAX_LISTED_NAMES = 3;

/** "Bar, Cellar, Lobby, +12 more" */
export function listFew(names: readonly string[]): string {
  const left = names.length - MAX_LISTED_NAMES;
  const listed = names.slice(0, MAX_LISTED_NAMES);
  if (left > 0) listed.push(i18next.t('More count', { ns: 'search', count: left }));
  return listed.join(', ');
}

/** "114 min", "1.5 GB" */
export const formatUnit = (value: number, unit: string, options?: Intl.NumberFormatOptions) =>
  formatNumber(value, { style: 'unit', unit, useGrouping: false, ...options });

const QUOTATION_MARKS: Record<Language, [string, string]> = {
  en: ['“', '”'],
  es: ['“', '”'],
  fr: ['«\u00a0', '\u00a0»'],
  de: ['„', '“'],
  it: ['“', '”'],
  nl: ['“', '”'],
  cs: ['„', '“'],
  sv: ['”', '”'],
};

export function quote(text: string): string {
  const [open, close] = QUOTATION_MARKS[language()];
  return open + text + close;
}

/** "Status:", in French with a non-breaking space before the colon. */
export const withColon = (text: string) => `${text}${language() === 'fr' ? '\u00a0' : ''}:`;

const DAY_PATTERNS: Record<Language, string | undefined> = {
  // For English, each caller of `getDayPattern` passes its own pattern.
  en: undefined,
  de: 'DD.MM.YYYY',
  cs: 'DD.MM.YYYY',
  es: 'DD/MM/YYYY',
  fr: 'DD/MM/YYYY',
  it: 'DD/MM/YYYY',
  nl: 'DD-MM-YYYY',
  sv: 'YYYY-MM-DD',
};

/** The Day.js pattern of a date in digits. `ofEnglish` is used if the language is English. */
export const getDayPattern = (ofEnglish: string) => DAY_PATTERNS[language()] ?? ofEnglish;

/** A date in digits, as in the user's country: 1/5/2027 is in January or in May, depending on the country. */
export function formatDay(date: string | number | Date): string {
  const ofReader = globalThis.navigator?.languages ?? [];
  const locale = ofReader.find(tag => tag.split('-')[0] === language()) ?? language();
  // A date without a time must not shift with the time zone.
  const isWhole = typeof date === 'string' && /^\d{4}-\d\d-\d\d$/.test(date);
  return new Intl.DateTimeFormat(locale, { timeZone: isWhole ? 'UTC' : undefined }).format(new Date(date));
}
