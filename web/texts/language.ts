import i18next from 'i18next';
import { initReactI18next } from 'react-i18next';
import { englishTexts } from './en/englishTexts';

/** Sets up the texts in English. `defaultVariables` are filled in wherever a caller gives none of that name. */
export function startTexts(defaultVariables: Record<string, string> = {}) {
  void i18next.use(initReactI18next).init({
    lng: 'en',
    fallbackLng: 'en',
    resources: { en: englishTexts },
    defaultNS: false,
    interpolation: { escapeValue: false, defaultVariables },
    returnedObjectHandler: key => key,
    react: { nsMode: 'fallback', useSuspense: false },
    initAsync: false,
  });
}
