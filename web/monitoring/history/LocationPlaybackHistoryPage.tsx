/*
 * Lays out the playback history page: a header, a menu of two sections, the filters and the list
 * of the active section. usePlaybackHistoryParams supplies the selection and its change handlers
 * to the menu and the filters. The lists get only the scroll container from here and read their
 * rows, search and loading state from the store.
 */
import { useRef } from 'react';
import { useLabelPreferences } from '../../core/labels';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { SectionMenu } from '../../kit/pageParts/SectionMenu';
import { TintedHeader } from '../../kit/pageParts/TintedHeader';
import { HistoryList } from './HistoryList';
import { ObjectsList } from './ObjectsList';
import { PlaybackHistoryFilters } from './PlaybackHistoryFilters';
import { usePlaybackHistoryParams } from './usePlaybackHistoryParams';
import './LocationPlaybackHistoryPage.css';

/** What a zone has played, and what it was set to play. */
export function LocationPlaybackHistoryPage({ container }: PageProps) {
  const { t, tLabel } = useLabelPreferences();
  const page = useRef<HTMLElement>(null);
  const params = usePlaybackHistoryParams();
  const { activeSection } = params;
  // The two sections are different components, so a switch unmounts one list and mounts the other.
  // Mounting ObjectsList runs its effect, which requests the objects again if a zone is wanted.
  const List = activeSection === 'objects' ? ObjectsList : HistoryList;
  return (
    <section ref={page} className="history-page">
      <TintedHeader
        container={container}
        sectionContainer={page}
        title={t('Playback history')}
        text={tLabel('TOUR_ADMIN_PLAYBACK_HISTORY_DESCRIPTION', { ns: 'tour' })}
      />
      <div className="sectioned-body">
        <SectionMenu
          sections={[
            { key: 'tracks', label: t('Tracks played') },
            { key: 'objects', label: t('Objects played') },
          ]}
          value={activeSection}
          onChange={params.handleSectionChange}
        />
        <div>
          <PlaybackHistoryFilters
            mode={activeSection}
            selectedLocationId={params.selectedLocationId}
            selectedZoneId={params.selectedZoneId}
            onLocationChange={params.handleLocationChange}
            onZoneChange={params.handleZoneChange}
          />
          <List scrollContainer={container} />
        </div>
      </div>
    </section>
  );
}
