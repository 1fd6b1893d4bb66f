import { memo, useCallback, useMemo, type RefObject } from 'react';
import { hasFailed } from '../../core/followLoad';
import type { PlayedTrack } from '../../core/history/historyTypes';
import { useAppSelector } from '../../core/hooks';
import { SongView } from '../../library/tracks/rows/SongView';
import { sortTracks } from '../../library/tracks/sorting/sortTracks';
import { useSortableColumns } from '../../library/tracks/sorting/useSortableColumns';
import { SongsTable } from '../../library/tracks/table/SongsTable';
import { useRowCells } from '../../library/tracks/table/SongsTableContext';
import type { RowSelectionProps } from '../../library/tracks/table/songsTableTypes';
import { PLAYBACK_HISTORY_TRACK_COLUMNS } from './historyColumns';
import { HistoryState } from './HistoryState';

const contains = (text: string | null | undefined, search: string) => text?.toLowerCase().includes(search);

export function HistoryList({ scrollContainer }: { scrollContainer?: RefObject<HTMLElement | null> }) {
  const tracks = useAppSelector(state => state.playbackHistory.tracks);
  const search = useAppSelector(state => state.playbackHistory.search.toLowerCase());
  const isBusy = useAppSelector(
    ({ playbackHistory }) => playbackHistory.loadingZone || playbackHistory.loadingTracks,
  );
  const isBroken = useAppSelector(({ playbackHistory }) => hasFailed(playbackHistory.loads, 'tracks'));
  const sort = useSortableColumns();
  const { sortColumn, sortDirection } = sort;
  const songs = useMemo(() => {
    const found = search
      ? tracks.filter(({ title, artistName }) => contains(title, search) || contains(artistName, search))
      : tracks;
    return sortTracks(found, sortColumn, sortDirection);
  }, [tracks, search, sortColumn, sortDirection]);
  const drawRow = useCallback(
    (song: PlayedTrack, index: number, selection: RowSelectionProps) => (
      <PlaybackHistorySong {...selection} song={song} index={index} songs={songs} />
    ),
    [songs],
  );
  return (
    <HistoryState mode="tracks" isBusy={isBusy} isBroken={isBroken} isEmpty={tracks.length === 0}>
      {emptyNode => (
        <SongsTable
          view="LIST"
          columns={PLAYBACK_HISTORY_TRACK_COLUMNS}
          storageKey="orvalia:playback-history-columns"
          sortColumn={sortColumn}
          sortDirection={sortDirection}
          onSort={sort.handleSort}
          showHeader={!isBusy && songs.length > 0}
          stickyHeaderTop={58}
          items={songs}
          renderItem={drawRow}
          virtualized
          scrollContainer={scrollContainer}
          enableMultiSelection
          loading={isBusy}
          emptyNode={emptyNode}
        />
      )}
    </HistoryState>
  );
}

type PlaybackHistorySongProps = RowSelectionProps & {
  song: PlayedTrack;
  index: number;
  /** The list as it stands on the page. */
  songs: PlayedTrack[];
};

const PlaybackHistorySong = memo(function PlaybackHistorySong({ songs, ...row }: PlaybackHistorySongProps) {
  const cells = useRowCells();
  const context = useMemo(() => ({ songs, index: row.index }), [songs, row.index]);
  return (
    <SongView
      {...row}
      {...cells}
      activable
      hideIndex
      view="LIST"
      context={context}
      songs={songs}
      isMultiSelection={row.selectedTrackIds.length > 1}
    />
  );
});
