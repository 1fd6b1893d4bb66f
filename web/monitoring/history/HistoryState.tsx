import type { ReactNode } from 'react';
import { fetchObjects, fetchTracks, fetchZone } from '../../core/history/playbackHistoryOperations';
import { playbackHistoryActions } from '../../core/history/playbackHistorySlice';
import { useLabelPreferences } from '../../core/labels';
import { fetchLocations } from '../../core/locations/locationsOperations';
import { selectLocationsStatus } from '../../core/locations/locationsSelectors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { reloadMissingZones } from '../../core/zones/zonesOperations';
import { ZonesIcon } from '../../kit/icons/navigationIcons';
import { EmptyState, LoadError } from '../../kit/pageParts/EmptyState';
import { HISTORY_SEARCH_ID, type HistoryMode } from './historyPlace';
import { PlaybackHistoryEmpty } from './PlaybackHistoryEmpty';

type HistoryStateProps = {
  mode: HistoryMode;
  isBusy: boolean;
  /** The list itself failed to load. */
  isBroken: boolean;
  /** The service has returned no rows. */
  isEmpty: boolean;
  /** Gets the element to render if there are no rows. */
  children: (emptyNode: ReactNode) => ReactNode;
};

/** The history lacks everything that players of the brand "devodoZu" have played. */
const hasUnreportedTracks = (zone: { playing?: { source?: string }; device?: { brand?: string } } | null) =>
  zone?.playing?.source === 'devodoZu' || zone?.device?.brand?.toLowerCase() === 'devodozu';

/** Reloads zones and locations, which the filters offer. */
const reloadPlaces = (): AppThunk => dispatch => {
  dispatch(reloadMissingZones());
  void dispatch(fetchLocations());
};

/**
 * Renders the list of played tracks or of played media. Shows an error if it failed to load, and explains why it is
 * empty.
 */
export function HistoryState({ mode, isBusy, isBroken, isEmpty, children }: HistoryStateProps) {
  const { tLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const { currentZone, wantedZoneId, search } = useAppSelector(state => state.playbackHistory);
  const haveLocationsFailed = useAppSelector(state => selectLocationsStatus(state) === 'failed');
  if (!isBusy && !wantedZoneId) {
    if (haveLocationsFailed) return <LoadError onRetry={() => dispatch(reloadPlaces())} />;
    return (
      <EmptyState
        className="history-empty"
        icon={<ZonesIcon size={48} />}
        title={tLabel('No zone selected')}
        text={tLabel('noZoneSelectedPlaybackHistory')}
      />
    );
  }
  if (!isBusy && (isBroken || !currentZone)) {
    const retry = () => {
      if (!wantedZoneId) return;
      if (!currentZone) void dispatch(fetchZone(wantedZoneId));
      else if (mode === 'tracks') void dispatch(fetchTracks(wantedZoneId));
      if (mode === 'objects') void dispatch(fetchObjects(wantedZoneId));
    };
    return <LoadError onRetry={retry} />;
  }
  const clearSearch = () => {
    dispatch(playbackHistoryActions.setSearch(''));
    document.getElementById(HISTORY_SEARCH_ID)?.focus();
  };
  return (
    <div className="history-list">
      {children(
        <PlaybackHistoryEmpty
          mode={mode}
          isDevodozu={isEmpty && hasUnreportedTracks(currentZone)}
          isSearch={search !== ''}
          searchQuery={search}
          onClearSearch={clearSearch}
        />,
      )}
    </div>
  );
}
