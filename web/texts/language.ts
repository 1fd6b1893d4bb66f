import i18next, { type TOptions } from 'i18next';
import { initReactI18next, setI18n } from 'react-i18next';
import type { Catalogue } from './catalogue';
import { englishTexts } from './en/englishTexts';
import { toLanguage, type Language } from './languages';
import { loadModule } from './loadModule';
import { addNounForms } from './nouns';

const LANGUAGE_LOADERS: Record<Language, () => Promise<{ default: Catalogue }>> = {
  en: async () => ({ default: englishTexts }),
  es: () => import('./es/spanishTexts'),
  fr: () => import('./fr/frenchTexts'),
  de: () => import('./de/germanTexts'),
  it: () => import('./it/italianTexts'),
  nl: () => import('./nl/dutchTexts'),
  cs: () => import('./cs/czechTexts'),
  sv: () => import('./sv/swedishTexts'),
};

const lookUp = i18next.t;

/** Letters that are written from right to left, and characters that change the direction. */
const TURNING = /[\u0590-\u08ff\u200f\u202a-\u202e\u2066-\u2069\ufb1d-\ufdff\ufe70-\ufefc]/;

/** Keeps the order of a sentence around a name that is written from right to left. */
const isolate = (text: string) => (TURNING.test(text) ? `\u2068${text}\u2069` : text);

/** Initializes i18next in English. `defaultVariables` are used in texts if the caller doesn't pass them. */
export function startTexts(defaultVariables: Record<string, string> = {}) {
  void i18next.use(initReactI18next).init({
    lng: 'en',
    fallbackLng: 'en',
    resources: { en: englishTexts },
    defaultNS: false,
    interpolation: { escape: isolate, defaultVariables },
    returnedObjectHandler: key => key,
    react: { nsMode: 'fallback', useSuspense: false },
    initAsync: false,
  });
  addNounForms();
  // `init` has removed the texts of all other languages, so they have to be loaded again.
  for (const language of loads.keys()) if (language !== 'en') loads.delete(language);
  Object.assign(i18next, { t: lookUpSentence });
  // For every component, `useTranslation` copies all own properties of the object that is set here. A derived object
  // has none.
  setI18n(Object.create(i18next));
}

// Without `nsSeparator: false`, i18next would take the sentence "example.com: not found" for the text " not found" in
// the namespace "example.com".
function lookUpSentence(key: string, options?: TOptions | string) {
  const given = typeof options === 'string' ? { defaultValue: options } : options;
  return lookUp(key, /[ ,?!;]/.test(key) ? { nsSeparator: false, ...given } : given);
}

/** "de-AT" gives "de", "pt-BR" gives null. */
export function normalizeLanguageCode(code: string | null | undefined): Language | null {
  return toLanguage(code?.trim().split('-')[0]?.toLowerCase() ?? '') ?? null;
}

/** Pending and successful loads. Failed ones are removed, so that the next call retries. */
const loads = new Map<Language, Promise<boolean>>([['en', Promise.resolve(true)]]);

/**
 * Loads the texts of a language once. Resolves to false if that fails, or if the page has no texts in this language.
 */
export async function ensureLanguageLoaded(code: string): Promise<boolean> {
  const language = toLanguage(code);
  if (!language) return false;
  const load = loads.get(language) ?? loadTexts(language);
  loads.set(language, load);
  return load;
}

async function loadTexts(language: Language): Promise<boolean> {
  try {
    const { default: catalogue } = await loadModule(LANGUAGE_LOADERS[language]);
    for (const [namespace, texts] of Object.entries(catalogue))
      i18next.addResourceBundle(language, namespace, texts, true, true);
    return true;
  } catch (error) {
    loads.delete(language);
    console.warn(`Failed to load language resources for "${language}":`, error);
    return false;
  }
}

let latestChange = 0;

/** If several changes are pending, the last one counts, whichever language is loaded first. */
export async function changeInterfaceLanguage(code: string): Promise<void> {
  const change = ++latestChange;
  const language = (await ensureLanguageLoaded(code)) ? code : 'en';
  if (change === latestChange) await i18next.changeLanguage(language);
}
