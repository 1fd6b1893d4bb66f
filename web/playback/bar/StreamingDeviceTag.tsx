/*
 * Connects the current zone in the store to a DeviceSourceBadge, and adds a tooltip with the
 * device's name and, if it is offline, a remark.
 */
import { useTranslation } from 'react-i18next';
import { ANCHORS } from '../../core/pages/anchors';
import { useAppSelector } from '../../core/store/hooks';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { useDeviceBadge } from '../device/useDeviceBadge';
import { selectIsDeviceOnline } from '../state/playerSelectors';
import { withColon } from '../../texts/formats';
import { DeviceSourceBadge } from './DeviceSourceBadge';

/** The device that plays the current zone in place of this application. */
export function StreamingDeviceTag() {
  const { t } = useTranslation('playingBar');
  const zone = useAppSelector(selectCurrentZone);
  const online = useAppSelector(state => selectIsDeviceOnline(state, zone));
  // Hooks must run on every render, so a zone without a streaming device is passed as null instead
  // of skipping the call.
  const badge = useDeviceBadge(isStreamingDeviceZone(zone) ? zone : null);
  if (!badge) return null;

  // An undefined status means unknown, and must not count as offline.
  const isOffline = online === false;
  const remark = isOffline ? ` — ${t('Device offline')}` : '';
  // online and tooltipTitle come after the spread, so they win over fields of the same name in the
  // badge.
  return (
    <DeviceSourceBadge
      id={ANCHORS.remoteDeviceTag}
      className={`playing-bar-device-tag ${isOffline ? 'playing-bar-device-tag--offline' : ''}`}
      labelClassName="playing-bar-device-tag-label"
      {...badge}
      online={online}
      tooltipTitle={`${withColon(t('Current device'))} ${badge.label}${remark}`}
    />
  );
}
