import { useTranslation } from 'react-i18next';
import type { Zone } from '../../core/zones/zoneTypes';
import { Chip } from '../../kit/chips/Chip';
import { playingSourceIcon } from '../../kit/icons/sourceIcons';
import { deviceSourceBadge } from '../../playback/device/deviceLabels';
import './ZoneSourceChip.css';

/** The device or application on which a zone plays. Renders nothing if that is unknown. */
export function ZoneSourceChip({ zone }: { zone: Zone }) {
  const { t } = useTranslation('zones');
  const badge = deviceSourceBadge(zone);
  const icon = badge?.sourceIcon ?? zone.playing?.source;
  const text = badge?.label ?? zone.source;
  if (!icon && !text) return null;
  // Without a badge, the text is a source such as "web", which is also a text key.
  const label = text && (badge?.translateLabel === false ? text : t(text));
  return (
    <Chip
      className="zone-source"
      size="compact"
      tooltip={label}
      text={
        <>
          {playingSourceIcon(icon, true)}
          {/* The icon of this source already contains its name. */}
          {icon !== 'sonos' && <span>{label}</span>}
        </>
      }
    />
  );
}
