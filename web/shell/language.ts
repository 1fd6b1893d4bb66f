import { languageActions } from '../core/auth/languageSlice';
import { AppConfig } from '../core/config';
import { TIMEOUT_MS } from '../core/service/timeouts';
import { readStored, writeStored } from '../core/store/stored';
import type { AppThunk } from '../core/store/storeTypes';
import { normalizeLanguageCode } from '../texts/language';
import type { Language } from '../texts/languages';

const CHOICE_KEY = 'orvalia:language-chosen';

/** A language that the user has selected is never replaced by a guess. */
const isLanguageChosen = () => readStored(CHOICE_KEY, value => value === true);
export const rememberLanguageChoice = () => writeStored(CHOICE_KEY, true);

/** The first language of the browser that the interface supports. */
function getBrowserLanguage(): Language | null {
  const { language, languages = [] } = globalThis.navigator ?? {};
  for (const code of [language, ...languages]) {
    const known = normalizeLanguageCode(code);
    if (known) return known;
  }
  return null;
}

const LANGUAGE_COUNTRIES: Record<Language, string> = {
  en: 'US GB IE AU NZ CA SG PH ZA IN',
  es: 'ES MX AR CL CO PE UY PY BO VE EC CR DO GT HN NI PA SV CU PR',
  fr: 'FR BE LU MC',
  de: 'DE AT CH LI',
  it: 'IT SM VA',
  nl: 'NL SR CW AW BQ',
  cs: 'CZ SK',
  sv: 'SE AX',
};

async function fetchCountryCode(address: string, field: string): Promise<string | null> {
  if (!address) return null;
  try {
    const answer = await fetch(address, { signal: AbortSignal.timeout(TIMEOUT_MS.country) });
    const body: Record<string, unknown> | null = answer.ok ? await answer.json() : null;
    return body?.[field] ? String(body[field]).toUpperCase() : null;
  } catch {
    return null;
  }
}

/** Uses the browser's languages, or else the country of the user's IP address. */
async function detectPreferredLanguage(): Promise<Language> {
  const browserLanguage = getBrowserLanguage();
  if (browserLanguage) return browserLanguage;
  const country =
    (await fetchCountryCode(AppConfig.GEO_URL_1, 'country_code')) ??
    (await fetchCountryCode(AppConfig.GEO_URL_2, 'countryCode'));
  const found = Object.entries(LANGUAGE_COUNTRIES).find(([, codes]) =>
    codes.split(' ').includes(country ?? ''),
  );
  return normalizeLanguageCode(found?.[0]) ?? 'en';
}

/** Switches to the language of a signed-out user, unless one has been selected. */
export const proposeLanguage =
  (signal: AbortSignal): AppThunk =>
  (dispatch, getState) => {
    const isOpen = () => getState().language.language === 'en' && !isLanguageChosen() && !signal.aborted;
    const speak = (language: Language) =>
      void (isOpen() && dispatch(languageActions.setLanguage({ language })));
    const known = getBrowserLanguage();
    if (known) speak(known);
    else if (isOpen()) void detectPreferredLanguage().then(speak);
  };
