import dayjs from 'dayjs';
import czech from 'dayjs/locale/cs';
import german from 'dayjs/locale/de';
import english from 'dayjs/locale/en';
import britishEnglish from 'dayjs/locale/en-gb';
import spanish from 'dayjs/locale/es';
import french from 'dayjs/locale/fr';
import italian from 'dayjs/locale/it';
import dutch from 'dayjs/locale/nl';
import swedish from 'dayjs/locale/sv';
import i18next from 'i18next';
import { toLanguage, type Language } from '../../texts/languages';

// All languages are bundled, because together they add less than 4 kB.
const LOCALES: Record<Language, ILocale> = {
  en: britishEnglish,
  es: spanish,
  fr: french,
  de: german,
  it: italian,
  nl: dutch,
  cs: czech,
  sv: swedish,
};

// For English, Ant Design's date pickers use the locale "en", in which weeks start on Sunday. On this page weeks start
// on Monday in every language, so the locale is replaced.
dayjs.locale({ ...english, weekStart: 1 }, undefined, true);

export const dateLib = dayjs;

export function setDateLocale(language: string): void {
  dayjs.locale(LOCALES[toLanguage(language) ?? 'en']);
}

// The locale is set here and not at the start of the page, because Day.js would then have to be loaded at once.
setDateLocale(i18next.language);
i18next.on('languageChanged', setDateLocale);
