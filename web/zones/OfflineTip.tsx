import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useIsOffline } from '../core/network';
import { Tooltip } from '../kit/base/hints/Tooltip';

/** Around controls that are disabled while there is no network: says so. */
export function OfflineTip({ children }: { children: ReactNode }) {
  const { t } = useTranslation('controls');
  const { isOffline } = useIsOffline();
  return <Tooltip title={isOffline && t("Available again once you're online")}>{children}</Tooltip>;
}
