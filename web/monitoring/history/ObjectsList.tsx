/*
 * Requests and shows the media that a zone was set to play. A change of zone, dates or search
 * starts a new request, whose result arrives through the playbackHistory slice. The rows held
 * there are filtered and sorted in the browser before SongsTable draws them, inside HistoryState.
 */
import { useEffect, useMemo } from 'react';
import { matches } from '../../core/comparable';
import type { ZoneEvent } from '../../core/history/historyTypes';
import { fetchObjects } from '../../core/history/playbackHistoryOperations';
import { hasFailed } from '../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { ElementRef } from '../../kit/pageParts/pageProps';
import { sortMediaItems } from '../../library/tracks/sorting/sortTracks';
import { useSortableColumns } from '../../library/tracks/sorting/useSortableColumns';
import { SongsTable } from '../../library/tracks/table/SongsTable';
import { PLAYBACK_HISTORY_OBJECT_COLUMNS } from './historyColumns';
import { HistoryState } from './HistoryState';
import { PlaybackHistoryObjectView } from './PlaybackHistoryObjectView';

/**
 * The row helpers live outside the component, so that they keep their identity between renders.
 */
const getEventId = ({ _id }: ZoneEvent) => _id;
const drawRow = (event: ZoneEvent, index: number) => <PlaybackHistoryObjectView obj={event} index={index} />;

export function ObjectsList({ scrollContainer }: { scrollContainer?: ElementRef }) {
  const dispatch = useAppDispatch();
  const { objects, search, dates, wantedZoneId } = useAppSelector(state => state.playbackHistory);
  const isBusy = useAppSelector(
    ({ playbackHistory }) => playbackHistory.loadingZone || playbackHistory.loadingObjects,
  );
  const isBroken = useAppSelector(({ playbackHistory }) => hasFailed(playbackHistory.loads, 'objects'));
  // The dates and the search aren't arguments of fetchObjects, but they must stay among the
  // dependencies. The request carries the search and a limit of 50, so filtering the rows already
  // held could miss older matches. Without a wanted zone nothing is requested.
  useEffect(() => {
    if (wantedZoneId) void dispatch(fetchObjects(wantedZoneId));
  }, [dispatch, wantedZoneId, dates, search]);

  const { sortColumn, sortDirection, handleSort } = useSortableColumns();
  // The search is applied here as well, so that the rows held narrow at once while the new request
  // is pending. Sorting comes second and handles only the rows found.
  const events = useMemo(() => {
    const found = objects.filter(({ name, type }) => matches(search, name, type));
    return sortMediaItems(found, sortColumn, sortDirection);
  }, [objects, search, sortColumn, sortDirection]);
  return (
    <HistoryState mode="objects" isBusy={isBusy} isBroken={isBroken} isEmpty={objects.length === 0}>
      {emptyNode => (
        <SongsTable
          view="LIST"
          columns={PLAYBACK_HISTORY_OBJECT_COLUMNS}
          storageKey="orvalia:playback-history-objects-columns"
          sortColumn={sortColumn}
          sortDirection={sortDirection}
          onSort={handleSort}
          showHeader={events.length > 0}
          stickyHeaderTop={58}
          items={events}
          getItemId={getEventId}
          renderItem={drawRow}
          virtualized
          scrollContainer={scrollContainer}
          loading={isBusy}
          emptyNode={emptyNode}
        />
      )}
    </HistoryState>
  );
}
