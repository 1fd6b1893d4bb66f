import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { mainStore } from '../store/mainStore';

/** Sets the document's title to the name of the shown item. While music is playing, the title belongs to the track. */
export function useDocumentTitle(name: string | undefined, fallback: string): void {
  const { t, i18n } = useTranslation('titles');
  const appName = t('app_name', { defaultValue: 'Orvalia Web App' });
  const title = name === undefined ? null : `${name.trim() || fallback} | ${appName}`;
  useEffect(() => {
    // The layout's effects run after this one, and set a general title for each page and language. The microtask
    // replaces that title.
    queueMicrotask(() => {
      if (title && !mainStore().getState().player.playing) document.title = title;
    });
  }, [title, i18n.language]);
}
