import { useMemo } from 'react';
import { hasFailed } from '../../core/followLoad';
import { useAppSelector } from '../../core/hooks';
import type { ElementRef } from '../../kit/base/pageParts/pageProps';
import { SongTable } from '../../library/tracks/SongTable';
import { PLAYBACK_HISTORY_TRACK_COLUMNS } from './historyColumns';
import { HistoryState } from './HistoryState';

const contains = (text: string | null | undefined, search: string) => text?.toLowerCase().includes(search);

export function HistoryList({ scrollContainer }: { scrollContainer?: ElementRef }) {
  const tracks = useAppSelector(state => state.playbackHistory.tracks);
  const search = useAppSelector(state => state.playbackHistory.search.toLowerCase());
  const isBusy = useAppSelector(
    ({ playbackHistory }) => playbackHistory.loadingZone || playbackHistory.loadingTracks,
  );
  const isBroken = useAppSelector(({ playbackHistory }) => hasFailed(playbackHistory.loads, 'tracks'));
  const found = useMemo(
    () =>
      search
        ? tracks.filter(({ title, artistName }) => contains(title, search) || contains(artistName, search))
        : tracks,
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
