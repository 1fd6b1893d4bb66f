import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { ANCHORS } from '../../core/anchors';
import { useAppSelector } from '../../core/hooks';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { deviceSourceBadge } from '../device/deviceLabels';
import { DeviceSourceBadge } from './DeviceSourceBadge';

/** The device that plays the current zone in place of this application. */
export function StreamingDeviceTag() {
  const { t } = useTranslation(['playingBar', 'zones']);
  const zone = useAppSelector(selectCurrentZone);
  const online = useAppSelector(({ player }) =>
    zone ? (player.remoteDeviceOnlineByZoneId[zone.id] ?? player.remoteDeviceOnline) : null,
  );
  const badge = useMemo(() => (isStreamingDeviceZone(zone) && zone ? deviceSourceBadge(zone) : null), [zone]);
  if (!badge) return null;

  const label = badge.translateLabel ? t(badge.label, { ns: 'zones' }) : badge.label;
  const isOffline = online === false;
  const remark = isOffline ? ` — ${t('Device offline')}` : '';
  return (
    <DeviceSourceBadge
      id={ANCHORS.remoteDeviceTag}
      className={`playing-bar-device-tag ${isOffline ? 'playing-bar-device-tag--offline' : ''}`}
      labelClassName="playing-bar-device-tag-label"
      sourceIcon={badge.sourceIcon}
      label={label}
      online={online ?? undefined}
      tooltipTitle={`${t('Current device')}: ${label}${remark}`}
    />
  );
}
