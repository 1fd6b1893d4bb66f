import { memo, useCallback, useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { genreActions } from '../../core/genre/genreSlice';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import type { Track } from '../../core/tracks/trackTypes';
import { useGridColumnCount } from '../../kit/base/lists/gridSizing';
import type { MediaItem } from '../../kit/media/mediaItem';
import { MediaItemList } from '../../kit/media/MediaItemList';
import { MediaSection } from '../../kit/media/MediaSection';
import { ViewModeDropdown } from '../../kit/media/ViewModeDropdown';
import { SongView } from '../../library/tracks/rows/SongView';
import { sortTracks } from '../../library/tracks/sorting/sortTracks';
import { useSortableColumns } from '../../library/tracks/sorting/useSortableColumns';
import { SongsTable } from '../../library/tracks/table/SongsTable';
import { useRowCells } from '../../library/tracks/table/SongsTableContext';
import type { RowSelectionProps, TableView } from '../../library/tracks/table/songsTableTypes';
import { TRACK_COLUMNS } from '../../library/tracks/trackColumns';
import { pressPlay } from '../../playback/start/pressPlay';

/** The page's tracks, as cards or in a table. */
export function GenreTrackContent() {
  const { t } = useTranslation('home');
  const view = useAppSelector(({ genre }) => genre.view);
  const dispatch = useAppDispatch();
  return (
    <MediaSection
      title={t('Popular tracks')}
      extra={
        <ViewModeDropdown
          hasName
          value={view}
          onChange={chosen => dispatch(genreActions.setView({ view: chosen }))}
        />
      }
    >
      {view === 'GRID' ? <TrackCards /> : <TrackTable view={view} />}
    </MediaSection>
  );
}

function TrackCards() {
  const tracks = useAppSelector(({ genre }) => genre.tracks);
  const isLoading = useAppSelector(({ genre }) => genre.loading);
  const box = useRef<HTMLDivElement>(null);
  const columns = useGridColumnCount(box, true);
  const dispatch = useAppDispatch();

  // No row stays half empty.
  const wholeRows =
    columns && tracks.length > columns ? tracks.length - (tracks.length % columns) : undefined;
  const play = useCallback(
    ({ id, coverImage }: MediaItem) => {
      const context = { songs: tracks, index: tracks.findIndex(track => track.id === id) };
      void dispatch(pressPlay({ context, isCurrent: false, image: coverImage }));
    },
    [tracks, dispatch],
  );
  return (
    <div ref={box}>
      <MediaItemList
        multipleRows
        items={tracks.slice(0, wholeRows)}
        displaySkeletons={isLoading}
        skeletonCount={columns ? 2 * columns : undefined}
        onItemClick={play}
      />
    </div>
  );
}

const { title, artists, genres, bpm, language, styles, releaseYear, liked, time, actions } = TRACK_COLUMNS;
const COLUMNS = [title, artists, genres, bpm, language, styles, releaseYear, liked, time, actions];

function TrackTable({ view }: { view: TableView }) {
  const { t } = useTranslation('playlist');
  const tracks = useAppSelector(({ genre }) => genre.tracks);
  const isLoading = useAppSelector(({ genre }) => genre.loading);
  const { sortColumn, sortDirection, handleSort } = useSortableColumns();
  const songs = useMemo(
    () => sortTracks(tracks, sortColumn, sortDirection),
    [tracks, sortColumn, sortDirection],
  );
  const drawRow = useCallback(
    (song: Track, index: number, selection: RowSelectionProps) => (
      <TrackRow {...selection} song={song} index={index} songs={songs} view={view} />
    ),
    [songs, view],
  );
  return (
    <div className="category-tracks">
      <SongsTable
        view={view}
        columns={COLUMNS}
        storageKey="orvalia:genre-columns"
        sortColumn={sortColumn}
        sortDirection={sortDirection}
        onSort={handleSort}
        showHeader={songs.length > 0 || isLoading}
        stickyHeaderTop={62}
        stickyHeaderInset={20}
        items={songs}
        renderItem={drawRow}
        enableMultiSelection
        loading={isLoading}
        emptyNode={<p className="category-no-tracks">{t('No tracks to display')}</p>}
      />
    </div>
  );
}

type TrackRowProps = RowSelectionProps & { song: Track; index: number; songs: Track[]; view: TableView };

const TrackRow = memo(function TrackRow({ songs, ...row }: TrackRowProps) {
  const { index, selectedTrackIds } = row;
  const cells = useRowCells();
  const context = useMemo(() => ({ songs, index }), [songs, index]);
  return (
    <SongView
      {...row}
      {...cells}
      activable
      hideIndex
      songs={songs}
      context={context}
      isMultiSelection={selectedTrackIds.length > 1}
    />
  );
});
