import i18next from 'i18next';
import { languageActions } from '../../core/auth/languageSlice';
import type { AppStore } from '../../core/store/storeTypes';

const RETRY_INTERVAL_MS = 60_000;

/** Shows the page in the selected language. Its texts start loading before the first render. */
export function followLanguage({ dispatch, getState, subscribe }: AppStore) {
  // `lang` changes only when the translations are loaded: until then, screen readers have to announce English texts.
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
  // Retries failed translations: the page of a shop runs for weeks, and nobody there would select the language again.
  setInterval(() => i18next.language === chosen || show(), RETRY_INTERVAL_MS);
}
