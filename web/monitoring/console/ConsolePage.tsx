/*
 * Puts the console together: the header, the location filter, the count cards, the map and the
 * charts. The content keeps the chosen location in its state and hands the same checked value to
 * the filter, the cards, the map and the share charts. The play times are loaded separately for a
 * fixed range of days and don't depend on the location. Map and charts each load, fail and retry
 * on their own, so one failure leaves the rest of the page usable.
 */
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLoad } from '../../core/requests/useLoad';
import { useAppSelector } from '../../core/store/hooks';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { LoadError } from '../../kit/pageParts/EmptyState';
import { TintedHeader } from '../../kit/pageParts/TintedHeader';
import { loadModule } from '../../texts/loadModule';
import { useZonesReload } from '../../zones/locationsPage/useZonesReload';
import { GuideCard } from '../guide/GuideCard';
import type { SelectedLocation } from './consoleCounts';
import { ConsoleLocationFilter } from './ConsoleLocationFilter';
import { ConsoleOverview } from './ConsoleOverview';
import { getSummaryRange, usePlaybackSummary } from './playSummary';
import './ConsolePage.css';

/** Overview of the brand: the home page of brand admins. */
export function ConsolePage({ container }: PageProps) {
  const { t } = useTranslation('dashboard');
  const section = useRef<HTMLElement>(null);
  useZonesReload();
  return (
    <section ref={section}>
      <TintedHeader
        container={container}
        sectionContainer={section}
        activeHeider={120}
        title={t('Dashboard')}
        text={t('console.description', { ns: 'meta' })}
      />
      <ConsoleContent />
    </section>
  );
}

const loadMap = () => loadModule(() => import('../../zones/map/LocationMap'));
/**
 * The order of the imports matters: the result is destructured by position below, share charts
 * first and the play time chart second.
 */
const loadCharts = () => loadModule(() => Promise.all([import('./ShareCharts'), import('./PlayTimeChart')]));

/**
 * Holds the state apart from the page, so choosing a location doesn't render the header again.
 */
function ConsoleContent() {
  const { t } = useTranslation('dashboard');
  const [chosen, setChosen] = useState<SelectedLocation>();
  // Another user may have deleted the selected location.
  const location = useAppSelector(({ locations }) =>
    locations.locations.some(({ id }) => id === chosen) ? chosen : undefined,
  );
  // The range is computed once, on mount. It is part of the cache key of the summary, so it must
  // stay the same between renders, even past midnight.
  const [{ from, to }] = useState(getSummaryRange);
  const summary = usePlaybackSummary(from, to);
  // Map and charts are chunks of their own, so that the numbers show first.
  const map = useLoad('map', loadMap);
  const charts = useLoad('charts', loadCharts);
  // Until the chunk has arrived, both names are undefined, and the markup below shows placeholders
  // or nothing in place of the charts.
  const [shares, plays] = charts.status === 'answered' ? charts.answer : [];

  return (
    <div className="tinted-body console-content">
      <GuideCard />
      <div className="console-heading">
        <h2>{t('Overview')}</h2>
        <ConsoleLocationFilter selectedLocation={location} onLocationChange={setChosen} />
      </div>
      <ConsoleOverview selectedLocation={location} />

      <div className="console-heading">
        <h2>{t('Analytics')}</h2>
      </div>
      <div className="console-analytics">
        {map.status === 'answered' ? (
          <map.answer.LocationMap selectedLocation={location} />
        ) : (
          <div className="console-map-room">
            {map.status === 'failed' && <LoadError onRetry={map.retry} />}
          </div>
        )}
        <div className="console-shares">
          {shares && <shares.ZoneSourcesChart selectedLocation={location} />}
          {shares && <shares.MediaTypesChart selectedLocation={location} />}
          {charts.status === 'failed' && <LoadError onRetry={charts.retry} />}
        </div>
      </div>

      {(summary.loading || summary.data.length > 0) && (
        <>
          <div className="console-heading">
            <h2>{t('Playback')}</h2>
          </div>
          {plays ? <plays.PlayTimeChart {...summary} /> : <div className="console-box console-plays" />}
        </>
      )}
    </div>
  );
}
