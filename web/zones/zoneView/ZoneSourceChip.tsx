import { useTranslation } from 'react-i18next';
import type { Zone } from '../../core/zones/zoneTypes';
import { Chip } from '../../kit/chips/Chip';
import { playingSourceIcon } from '../../kit/icons/sourceIcons';
import { deviceSourceBadge } from '../../playback/device/deviceLabels';
import './ZoneSourceChip.css';

/** What a zone plays on; nothing when nobody knows. */
export function ZoneSourceChip({ zone }: { zone: Zone }) {
  const { t } = useTranslation('zones');
  const badge = deviceSourceBadge(zone);
  const icon = badge?.sourceIcon ?? zone.playing?.source;
  const text = badge?.label ?? zone.source;
  if (!icon && !text) return null;
  // Without a badge it is the name of a source, such as "web".
  const label = text && (badge?.translateLabel === false ? text : t(text));
  return (
    <Chip
      className="zone-source"
      size="compact"
      tooltip={label}
      text={
        <>
          {playingSourceIcon(icon, true)}
          {/* The large icon of this source is its name. */}
          {icon !== 'sonos' && <span>{label}</span>}
        </>
      }
    />
  );
}
