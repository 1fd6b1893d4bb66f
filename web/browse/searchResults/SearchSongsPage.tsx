import { memo, useCallback, useMemo, type RefObject } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { fetchMoreSongs, fetchSongs } from '../../core/search/searchOperations';
import type { Track } from '../../core/tracks/trackTypes';
import { SongView } from '../../library/tracks/rows/SongView';
import { sortTracks } from '../../library/tracks/sorting/sortTracks';
import { useSortableColumns } from '../../library/tracks/sorting/useSortableColumns';
import { SongsTable } from '../../library/tracks/table/SongsTable';
import { useRowCells } from '../../library/tracks/table/SongsTableContext';
import type { RowSelectionProps } from '../../library/tracks/table/songsTableTypes';
import { TRACK_COLUMNS } from '../../library/tracks/trackColumns';
import { useSearchText } from '../searchAddress';
import { SearchFailure } from './NoSearchResults';
import { useSearchSection } from './SearchPage';
import { SearchSongsSkeleton } from './SearchSkeletons';
import { useSearchLoad } from './useSearchLoad';

const { index, title, artists, genres, bpm, releaseYear, liked, time, actions } = TRACK_COLUMNS;
const COLUMNS = [index, title, artists, genres, bpm, releaseYear, liked, time, actions];

/** All tracks that the search found; more come as the reader goes on. */
export function SearchSongsPage({ container }: { container?: RefObject<HTMLElement | null> }) {
  useSearchSection('TRACKS');
  const text = useSearchText();
  const { hasFailed, retry } = useSearchLoad(fetchSongs, text);
  const found = useAppSelector(({ search }) => search.songs);
  const hasMore = useAppSelector(({ search }) => search.songs.length < search.songsTotal);
  const isLoading = useAppSelector(({ search }) => search.loading || search.songsLoading);
  const { sortColumn, sortDirection, handleSort } = useSortableColumns();
  const dispatch = useAppDispatch();

  const songs = useMemo(
    () => sortTracks(found, sortColumn, sortDirection),
    [found, sortColumn, sortDirection],
  );
  const drawRow = useCallback(
    (song: Track, at: number, selection: RowSelectionProps) => (
      <FoundSong {...selection} song={song} index={at} songs={songs} />
    ),
    [songs],
  );
  if (found.length === 0) {
    if (isLoading) return <SearchSongsSkeleton />;
    return hasFailed && <SearchFailure onRetry={retry} />;
  }
  return (
    <div className="found-songs">
      <SongsTable
        view="LIST"
        columns={COLUMNS}
        storageKey="orvalia:search-songs-columns"
        sortColumn={sortColumn}
        sortDirection={sortDirection}
        onSort={handleSort}
        stickyHeaderTop={62}
        stickyHeaderInset={20}
        items={songs}
        renderItem={drawRow}
        virtualized
        scrollContainer={container}
        enableMultiSelection
        onEndReached={() => hasMore && void dispatch(fetchMoreSongs(text))}
      />
    </div>
  );
}

type FoundSongProps = RowSelectionProps & { song: Track; index: number; songs: Track[] };

const FoundSong = memo(function FoundSong({ songs, ...row }: FoundSongProps) {
  const at = row.index;
  const cells = useRowCells();
  const context = useMemo(() => ({ songs, index: at }), [songs, at]);
  return (
    <SongView
      {...row}
      {...cells}
      activable
      view="LIST"
      songs={songs}
      context={context}
      isMultiSelection={row.selectedTrackIds.length > 1}
    />
  );
});
