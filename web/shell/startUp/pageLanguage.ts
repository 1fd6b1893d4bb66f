import i18next from 'i18next';
import { languageActions } from '../../core/auth/languageSlice';
import type { AppStore } from '../../core/store/storeTypes';

const RETRY_INTERVAL_MS = 60_000;

/** The page speaks the chosen language. Its texts are on their way before anything is drawn. */
export function followLanguage({ dispatch, getState, subscribe }: AppStore) {
  // Texts that did not arrive stay English, and must not be read out as if they were French.
  i18next.on('languageChanged', language => {
    document.documentElement.lang = language;
  });
  let chosen = 'en';
  const show = () => dispatch(languageActions.showLanguage(chosen));
  const follow = () => {
    const { language } = getState().language;
    if (language === chosen) return;
    chosen = language;
    show();
  };
  follow();
  subscribe(follow);
  // A shop's screen runs for weeks, with nobody there who would pick the language again.
  setInterval(() => i18next.language === chosen || show(), RETRY_INTERVAL_MS);
}
