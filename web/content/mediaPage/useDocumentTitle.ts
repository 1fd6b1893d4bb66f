import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { mainStore } from '../../core/mainStore';

/** Names the window after the item on screen, once its name is known. What plays has the title for itself. */
export function useDocumentTitle(name: string | undefined, fallback: string): void {
  const { t } = useTranslation('titles');
  const appName = t('app_name', { defaultValue: 'Orvalia Web App' });
  const title = name === undefined ? null : `${name.trim() || fallback} | ${appName}`;
  useEffect(() => {
    if (title && !mainStore().getState().player.playing) document.title = title;
  }, [title]);
}
