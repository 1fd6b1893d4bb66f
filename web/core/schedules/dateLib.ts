import dayjs from 'dayjs';
import english from 'dayjs/locale/en';
// Importing a locale makes it known; the seven together weigh less than 4 kB.
import 'dayjs/locale/cs';
import 'dayjs/locale/de';
import 'dayjs/locale/en-gb';
import 'dayjs/locale/es';
import 'dayjs/locale/fr';
import 'dayjs/locale/it';
import 'dayjs/locale/nl';
import 'dayjs/locale/sv';
import i18next from 'i18next';

// Weeks start on Monday in every language of the page; only plain English differs by itself.
dayjs.locale({ ...english, weekStart: 1 }, undefined, true);

export const dateLib = dayjs;

export function setDateLocale(language: string): void {
  dayjs.locale(language === 'en' ? 'en-gb' : language);
}

// Here and not at the page's start, which has no dates to show.
setDateLocale(i18next.language);
i18next.on('languageChanged', setDateLocale);
