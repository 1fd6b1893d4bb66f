import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { mainStore } from '../store/mainStore';

/** Names the window after the item on screen, once its name is known. What plays has the title for itself. */
export function useDocumentTitle(name: string | undefined, fallback: string): void {
  const { t, i18n } = useTranslation('titles');
  const appName = t('app_name', { defaultValue: 'Orvalia Web App' });
  const title = name === undefined ? null : `${name.trim() || fallback} | ${appName}`;
  useEffect(() => {
    // The frame, whose effects come later, names the window after the kind of page; with each language anew.
    queueMicrotask(() => {
      if (title && !mainStore().getState().player.playing) document.title = title;
    });
  }, [title, i18n.language]);
}
