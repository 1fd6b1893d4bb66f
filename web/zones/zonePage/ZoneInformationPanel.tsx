/*
 * Lists facts about a zone: its description, whether it is streaming, what it plays on and when it
 * last played. Rows without a value are left out, except for the status, which is always there.
 * `isStreaming` sets the status and also chooses between the present and the past wording of the
 * source row.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { useLabelPreferences } from '../../core/labels';
import { isOwnKind, mediaToRoute } from '../../core/mediaKinds';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { Chip } from '../../kit/chips/Chip';
import { mediaTypeIcon } from '../../kit/icons/sourceIcons';
import { capitalize } from '../../kit/screen/text';
import { formatDate, withColon } from '../../texts/formats';
import { StatusDot } from '../zoneView/StatusDot';
import { toMediaKind } from '../zoneView/zonePlaying';
import { ZoneSourceChip } from '../zoneView/ZoneSourceChip';

export function ZoneInformationPanel({ zone }: { zone: Zone }) {
  const { t } = useTranslation('zones');
  const { t: tLocations } = useLabelPreferences();
  const { description, isStreaming, mediaToPlay, playing } = zone;
  // Serves both as the state of the dot and as the key of the translated text.
  const status = isStreaming ? 'streaming' : 'offline';
  // A zone with a streaming device gets the row even if `source` is empty.
  const hasSource = Boolean(zone.source) || isStreamingDeviceZone(zone);
  // Holds the start time of the last track, or a falsy value that hides the row. While the zone
  // streams it is false, even if `playing.started` is set, because that track is still on.
  const lastPlayed = !isStreaming && playing?.started;
  return (
    <aside className="zone-information">
      <h2>{t('Information')}</h2>
      <dl>
        {description && <Fact label={t('description')}>{description}</Fact>}
        <Fact label={tLocations('Status')}>
          <span className="zone-information-status">
            <StatusDot status={status} />
            {tLocations(status)}
          </span>
        </Fact>
        {hasSource && (
          <Fact label={capitalize(t(isStreaming ? 'Currently playing on' : 'Last played on'))}>
            <span className="zone-information-chips">
              {mediaToPlay && <MediaChip media={mediaToPlay} />}
              <ZoneSourceChip zone={zone} />
            </span>
          </Fact>
        )}
        {lastPlayed && (
          <Fact label={t('Last played at')}>
            {formatDate(lastPlayed, { dateStyle: 'long', timeStyle: 'short' })}
          </Fact>
        )}
      </dl>
    </aside>
  );
}

/**
 * The `div` keeps a term and its description together, which HTML permits inside a `dl`.
 */
const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <div>
    <dt>{withColon(label)}</dt>
    <dd>{children}</dd>
  </div>
);

/** The type of the media, with a link to their page. Pre-made media have no link. */
function MediaChip({ media }: { media: MediaContext }) {
  const { t } = useLabelPreferences();
  const navigate = useNavigate();
  const kind = toMediaKind(media.type);
  // Tests the media's own type, not `kind`, which is meant for the icon and the text. Without a
  // route the chip gets no click handler.
  const route = isOwnKind(media.type) ? mediaToRoute(media) : null;
  return (
    <Chip
      className="zone-source"
      size="compact"
      text={
        <>
          {mediaTypeIcon(kind, { size: 16 })}
          <span>{t(kind)}</span>
        </>
      }
      onClick={route ? () => void navigate(route) : undefined}
    />
  );
}
