/*
 * Prepares a zone's device badge for display, translating its label only if the badge asks for it;
 * without a zone or badge the result is null.
 */
import { useTranslation } from 'react-i18next';
import type { Zone } from '../../core/zones/zoneTypes';
import { deviceSourceBadge } from './deviceLabels';

/** `deviceSourceBadge` with its label in the interface language. */
export function useDeviceBadge(zone: Zone | null | undefined) {
  const { t } = useTranslation('zones');
  const badge = zone && deviceSourceBadge(zone);
  if (!badge) return null;
  const { sourceIcon, label, translateLabel } = badge;
  return { sourceIcon, label: translateLabel ? t(label) : label };
}
