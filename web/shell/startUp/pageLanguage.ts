import i18next from 'i18next';
import { languageActions } from '../../core/auth/languageSlice';
import type { AppStore } from '../../core/storeTypes';

/** The page speaks the chosen language. Its texts are on their way before anything is drawn. */
export function followLanguage({ dispatch, getState, subscribe }: AppStore) {
  // Texts that did not arrive stay English, and must not be read out as if they were French.
  i18next.on('languageChanged', language => {
    document.documentElement.lang = language;
  });
  let chosen = 'en';
  const follow = () => {
    const { language } = getState().language;
    if (language === chosen) return;
    chosen = language;
    dispatch(languageActions.showLanguage(language));
  };
  follow();
  subscribe(follow);
}
