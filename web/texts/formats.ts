import i18next from 'i18next';

// Made anew each time: the interface language may have changed since.
const language = () => i18next.language ?? 'en';

export const formatNumber = (value: number, options?: Intl.NumberFormatOptions) =>
  new Intl.NumberFormat(language(), options).format(value);

export const formatDate = (date: string | number | Date, options?: Intl.DateTimeFormatOptions) =>
  new Intl.DateTimeFormat(language(), options).format(new Date(date));

/** In digits alone, where countries that share a language differ: 1/5/2027 is in January or in May. */
export function formatDay(date: string | number | Date): string {
  const ofReader = globalThis.navigator?.languages ?? [];
  const locale = ofReader.find(tag => tag.split('-')[0] === language()) ?? language();
  // A day without a time is the same day everywhere.
  const isWhole = typeof date === 'string' && /^\d{4}-\d\d-\d\d$/.test(date);
  return new Intl.DateTimeFormat(locale, { timeZone: isWhole ? 'UTC' : undefined }).format(new Date(date));
}
