import i18next from 'i18next';

// Made anew each time: the interface language may have changed since.
const language = () => i18next.language ?? 'en';

export const formatNumber = (value: number, options?: Intl.NumberFormatOptions) =>
  new Intl.NumberFormat(language(), options).format(value);

export const formatDate = (date: string | number | Date, options?: Intl.DateTimeFormatOptions) =>
  new Intl.DateTimeFormat(language(), options).format(new Date(date));
