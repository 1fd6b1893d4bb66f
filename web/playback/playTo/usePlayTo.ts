import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { selectZones } from '../../core/zones/zonesSelectors';
import type { MediaContext } from '../../core/zones/zoneTypes';
import { playOnRemoteZones, useRemotePlayTargets } from './playTo';

type PlayToOptions = { mediaToPlay: MediaContext; mediaName?: string; coverImage?: string | null };

/**
 * Returns the label and click handler of buttons that play media on zones with a device; null if there are no such
 * zones.
 */
export function usePlayTo(options: PlayToOptions) {
  const { t } = useTranslation('zones');
  const { zoneLabelSingular, zoneLabelPlural } = useLabelPreferences();
  const { remoteZones, singleTarget, hasRemoteTargets } = useRemotePlayTargets();
  const allZones = useAppSelector(selectZones);
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const dispatch = useAppDispatch();
  if (!hasRemoteTargets) return null;
  return {
    label: singleTarget ? t('Play on {{zone}}', { zone: singleTarget.name }) : t('Play to…'),
    play: () =>
      playOnRemoteZones({
        ...options,
        dispatch,
        remoteZones,
        allZones,
        isBrandAdmin,
        zoneLabelSingular,
        zoneLabelPlural,
      }),
  };
}
