import { useTranslation } from 'react-i18next';
import { useIsOffline } from '../core/service/network';

/** Explains why a button that needs the service is disabled; `undefined` while online. */
export function useOfflineReason() {
  const { t } = useTranslation('controls');
  const isOffline = useIsOffline();
  return isOffline ? t("Available again once you're online") : undefined;
}
