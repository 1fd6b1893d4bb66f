/*
 * Shows a zone's page, a placeholder or a load error for the zone id in the URL. useShownZone
 * supplies the zone and the state of its separate load, and the two early returns choose from that
 * pair. Once there is a zone, the same record goes to the header, the information panel, the
 * current track and the allowed sections.
 */
import { useRef } from 'react';
import { useParams } from 'react-router';
import { ItemLoadError } from '../../kit/pageParts/ItemLoadError';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { gridCardSkeletons } from '../../media/GridCardSkeletons';
import { useZonesRemotePolling } from '../../playback/zoneRemote/useZonesRemotePolling';
import { useZonesReload } from '../locationsPage/useZonesReload';
import { AllowedSections } from './AllowedSections';
import { CurrentlyPlaying } from './CurrentlyPlaying';
import { useShownZone } from './useShownZone';
import { ZoneHeader } from './ZoneHeader';
import { ZoneInformationPanel } from './ZoneInformationPanel';
import './ZonePage.css';

/** The page of a zone: what it plays, on which device, and what it may play. */
export function ZonePage({ container }: PageProps) {
  useZonesReload();
  useZonesRemotePolling(true);
  const { zoneId = '' } = useParams();
  const { zone, load } = useShownZone(zoneId);
  // Still null while ZoneHeader first renders, because React fills it when the section is mounted.
  const page = useRef<HTMLElement>(null);
  // A failed load counts only without a zone. If the zone was already shown and the failure does
  // not mean that it is gone, useShownZone still returns its last record and the page stays.
  if (!zone && load.status === 'failed') return <ItemLoadError isGone={load.isGone} onRetry={load.retry} />;
  // Also covers the moment before the load begins, since useShownZone starts it from a timer.
  if (!zone) return <ZonePageSkeleton />;
  return (
    <section ref={page} className="zone-page">
      <ZoneHeader zone={zone} container={container} sectionContainer={page} />
      <div className="zone-page-body">
        <ZoneInformationPanel zone={zone} />
        <div className="zone-page-main">
          <CurrentlyPlaying zone={zone} />
          {/* The key drops unsaved changes when the user opens another zone. */}
          <AllowedSections key={zone.id} zone={zone} />
        </div>
      </div>
    </section>
  );
}

/**
 * Uses the layout classes of the real page, so that the content appears in the same columns.
 */
const ZonePageSkeleton = () => (
  <section className="zone-page" aria-busy>
    <header className="zone-page-head">
      <div className="zone-page-titles">
        <Skeleton width={60} height={14} />
        <Skeleton width={260} height={38} style={{ margin: '8px 0' }} />
        <Skeleton width={140} height={14} />
      </div>
    </header>
    <div className="zone-page-body">
      <div className="zone-information">
        <Skeleton width={90} height={20} />
        <Skeleton width={160} height={14} style={{ margin: '18px 0' }} />
        <Skeleton width={120} height={14} />
      </div>
      <div className="zone-page-main">
        <Skeleton width={190} height={20} style={{ marginBottom: 14 }} />
        <div className="playlist-grid">{gridCardSkeletons(4)}</div>
      </div>
    </div>
  </section>
);
