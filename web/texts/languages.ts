/** All languages, in the order of the menu. A new one causes a type error wherever something is missing for it. */
const NAMES = {
  en: { label: 'English', englishLabel: 'English' },
  fr: { label: 'Français', englishLabel: 'French' },
  de: { label: 'Deutsch', englishLabel: 'German' },
  es: { label: 'Español', englishLabel: 'Spanish' },
  it: { label: 'Italiano', englishLabel: 'Italian' },
  nl: { label: 'Nederlands', englishLabel: 'Dutch' },
  cs: { label: 'Čeština', englishLabel: 'Czech' },
  sv: { label: 'Svenska', englishLabel: 'Swedish' },
};

export type Language = keyof typeof NAMES;

const isLanguage = (code: string): code is Language => Object.hasOwn(NAMES, code);

export const SUPPORTED_LANGUAGES: readonly Language[] = Object.keys(NAMES).filter(isLanguage);

export const LANGUAGE_OPTIONS = SUPPORTED_LANGUAGES.map(value => ({ value, ...NAMES[value] }));

export const toLanguage = (code: string) => (isLanguage(code) ? code : undefined);
