import { useTranslation } from 'react-i18next';
import { useIsOffline } from '../core/service/network';

/** Why a button that asks the service can't be pressed, while there is no network. */
export function useOfflineReason() {
  const { t } = useTranslation('controls');
  const isOffline = useIsOffline();
  return isOffline ? t("Available again once you're online") : undefined;
}
