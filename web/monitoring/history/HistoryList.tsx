/*
 * Shows the tracks that a zone has played, read from the playbackHistory slice. It requests
 * nothing itself: the search text narrows the stored tracks in the browser, and the result goes to
 * a virtualized table. HistoryState wraps the table, replaces it with an error or a hint where
 * needed, and supplies the card for a table without rows.
 */
import { useMemo } from 'react';
import { matches } from '../../core/comparable';
import { hasFailed } from '../../core/store/followLoad';
import { useAppSelector } from '../../core/store/hooks';
import type { ElementRef } from '../../kit/pageParts/pageProps';
import { SongTable } from '../../library/tracks/SongTable';
import { PLAYBACK_HISTORY_TRACK_COLUMNS } from './historyColumns';
import { HistoryState } from './HistoryState';

export function HistoryList({ scrollContainer }: { scrollContainer?: ElementRef }) {
  const tracks = useAppSelector(state => state.playbackHistory.tracks);
  const search = useAppSelector(state => state.playbackHistory.search);
  // Loading the zone counts as busy, too. Otherwise HistoryState would show its error while
  // currentZone is still empty.
  const isBusy = useAppSelector(
    ({ playbackHistory }) => playbackHistory.loadingZone || playbackHistory.loadingTracks,
  );
  const isBroken = useAppSelector(({ playbackHistory }) => hasFailed(playbackHistory.loads, 'tracks'));
  // The emptiness passed on below is that of the unfiltered tracks, so a search without hits isn't
  // mistaken for a history without rows.
  const found = useMemo(
    () => tracks.filter(({ title, artistName }) => matches(search, title, artistName)),
    [tracks, search],
  );
  return (
    <HistoryState mode="tracks" isBusy={isBusy} isBroken={isBroken} isEmpty={tracks.length === 0}>
      {emptyNode => (
        <SongTable
          hideIndex
          view="LIST"
          columns={PLAYBACK_HISTORY_TRACK_COLUMNS}
          storageKey="orvalia:playback-history-columns"
          showHeader={found.length > 0}
          stickyHeaderInset={0}
          tracks={found}
          virtualized
          scrollContainer={scrollContainer}
          loading={isBusy}
          emptyNode={emptyNode}
        />
      )}
    </HistoryState>
  );
}
