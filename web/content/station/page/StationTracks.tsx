/*
 * Shows sample tracks of the open station as a table or a grid, with a switch between the views.
 * Tracks and view come from the station slice; the tracks pass through the filter for explicit
 * songs and, for the table, through sorting before they are drawn. Rows and cards carry the
 * station as their media context, so that a track stays tied to the station it was shown for.
 * Objects and callbacks passed down are memoised, because new ones on each draw would make the
 * memoised rows draw again.
 */
import { memo, useCallback, useMemo, type RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../../core/auth/authSelectors';
import { refreshTracks } from '../../../core/stations/stationOperations';
import { stationActions } from '../../../core/stations/stationSlice';
import { saveStationView } from '../../../core/stations/stationView';
import { hasFailed } from '../../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { filterExplicitForUser } from '../../../core/tracks/trackRules';
import type { Track } from '../../../core/tracks/trackTypes';
import { LoadError } from '../../../kit/pageParts/EmptyState';
import { useIsMobile } from '../../../kit/screen/windowWidth';
import { MediaItemList } from '../../../media/MediaItemList';
import { useOfflineDownloadStatus } from '../../../library/offline/useOfflineDownloadStatus';
import { NoTracks } from '../../../library/tracks/NoTracks';
import { SongView } from '../../../library/tracks/rows/SongView';
import { SongViewCells } from '../../../library/tracks/rows/SongViewCells';
import { sortTracks } from '../../../library/tracks/sorting/sortTracks';
import { useSortableColumns } from '../../../library/tracks/sorting/useSortableColumns';
import { SongsTable } from '../../../library/tracks/table/SongsTable';
import { useRowCells } from '../../../library/tracks/table/SongsTableContext';
import type { RowSelectionProps, TableView } from '../../../library/tracks/table/songsTableTypes';
import { TRACK_COLUMNS } from '../../../library/tracks/trackColumns';
import { ViewFilter } from '../../mediaPage/ViewFilter';
import './StationTracks.css';

const { title, artists, genres, releaseYear, bpm, language, styles, liked, time, actions } = TRACK_COLUMNS;

/** If the table is too narrow, columns with a `collapsePriority` are hidden, the lowest first. */
const STATION_TABLE_COLUMNS = [
  // A click on the cover plays a preview, also in compact rows.
  { ...title, cellComponent: SongViewCells.TitleWithPlayableCover },
  artists,
  genres,
  { ...releaseYear, collapsePriority: 1 },
  { ...bpm, collapsePriority: 2 },
  { ...language, collapsePriority: 3 },
  { ...styles, collapsePriority: 4 },
  liked,
  { ...time, collapsePriority: 5 },
  actions,
];

/**
 * `as const` keeps the literal names, so the value chosen in the filter has the exact type that
 * the store and `saveStationView` receive.
 */
const VIEWS = ['LIST', 'COMPACT', 'GRID'] as const;

type StationTracksProps = { stationId: string; scrollContainer?: RefObject<HTMLElement | null> };

/** A sample of the tracks that the station plays. */
export function StationTracks(props: StationTracksProps) {
  const view = useAppSelector(state => state.station.view);
  // A failed request alone is not enough for the error. If earlier tracks are still held, they
  // stay on screen, and an empty answer without a failure leads to the list's own empty message.
  const hasNone = useAppSelector(
    ({ station }) => station.tracks.length === 0 && hasFailed(station.loads, 'tracks'),
  );
  const dispatch = useAppDispatch();
  // On phones rows always have two lines.
  const isMobile = useIsMobile();
  // The stored view is left alone on phones: COMPACT is only drawn as LIST there, so it applies
  // again in a wider window. GRID is kept at any width.
  return (
    <section className={`station-tracks ${view === 'COMPACT' && !isMobile ? 'is-compact' : ''}`}>
      <StationTracksHeader />
      {hasNone ? (
        <LoadError onRetry={() => void dispatch(refreshTracks(props.stationId))} />
      ) : view === 'GRID' ? (
        <StationTracksGrid {...props} />
      ) : (
        <StationTracksTable {...props} view={isMobile ? 'LIST' : view} />
      )}
    </section>
  );
}

/**
 * Phones get no view filter, so the view stored earlier remains in use there.
 */
function StationTracksHeader() {
  const { t } = useTranslation('station');
  const dispatch = useAppDispatch();
  const isMobile = useIsMobile();
  const view = useAppSelector(state => state.station.view);
  return (
    <header className="station-tracks-header">
      <h2>{t('You might listen here')}</h2>
      {!isMobile && (
        <ViewFilter
          views={VIEWS}
          value={view}
          onChange={chosen => {
            // The dispatch changes the open page at once, and `saveStationView` keeps the choice
            // outside this slice. Leaving out either would make the two disagree.
            dispatch(stationActions.setView({ view: chosen }));
            saveStationView(chosen);
          }}
        />
      )}
    </header>
  );
}

/**
 * Filters for the current user. The memo returns the same array until tracks or user change, which
 * the sorting in the table relies on to avoid needless work.
 */
function useStationTracks() {
  const tracks = useAppSelector(({ station }) => station.tracks);
  const user = useAppSelector(selectUser);
  return useMemo(() => filterExplicitForUser(tracks, user), [tracks, user]);
}

/**
 * Cards follow the order of the filtered tracks; the table's sorting isn't applied here.
 */
function StationTracksGrid({ stationId }: StationTracksProps) {
  const tracks = useStationTracks();
  const isLoading = useAppSelector(({ station }) => station.loading);
  const media = useMemo(() => ({ id: stationId, type: 'station' as const }), [stationId]);
  return (
    <div className="station-tracks-grid">
      <MediaItemList
        items={tracks}
        view="GRID"
        multipleRows
        previewTracks
        mediaContext={media}
        loading={isLoading}
      />
    </div>
  );
}

/**
 * Sorting happens here and not in `SongsTable`, which gets sorted items and only reports clicks on
 * the headers through `onSort`.
 */
function StationTracksTable({ stationId, scrollContainer, view }: StationTracksProps & { view: TableView }) {
  const tracks = useStationTracks();
  const { sortColumn, sortDirection, handleSort } = useSortableColumns();
  const sorted = useMemo(
    () => sortTracks(tracks, sortColumn, sortDirection),
    [tracks, sortColumn, sortDirection],
  );
  // Depends on `view` and `stationId` alone; song, index and selection arrive as arguments.
  // Anything else read in here must be added to the dependencies, or rows would show old values.
  const drawRow = useCallback(
    (song: Track, index: number, selection: RowSelectionProps) => (
      <StationSong {...selection} song={song} index={index} view={view} stationId={stationId} />
    ),
    [view, stationId],
  );
  // The column headers disappear together with the last track, leaving only the empty message.
  return (
    <SongsTable
      view={view}
      columns={STATION_TABLE_COLUMNS}
      storageKey="orvalia:station-columns"
      sortColumn={sortColumn}
      sortDirection={sortDirection}
      onSort={handleSort}
      showHeader={sorted.length > 0}
      stickyHeaderTop={58}
      stickyHeaderInset={20}
      items={sorted}
      renderItem={drawRow}
      virtualized
      scrollContainer={scrollContainer}
      enableMultiSelection
      emptyNode={<NoTracks />}
    />
  );
}

/**
 * The selection props are passed on to `SongView`, so a change in them also reaches the memoised
 * row.
 */
type StationSongProps = RowSelectionProps & {
  song: Track;
  index: number;
  view: TableView;
  stationId: string;
};

/** Plays a preview when it is clicked: a station can only be played as a whole. */
const StationSong = memo(function StationSong({ stationId, ...row }: StationSongProps) {
  // `row` still holds these three after they are read, because `SongView` needs them as well.
  const { song, index, selectedTrackIds } = row;
  const media = useMemo(() => ({ id: stationId, type: 'station' as const }), [stationId]);
  // The song is what gets previewed, while the station is the media to play.
  const context = useMemo(() => ({ index, previewTrack: song, mediaToPlay: media }), [index, song, media]);
  return (
    <SongView
      {...row}
      {...useRowCells()}
      {...useOfflineDownloadStatus(song.id, media)}
      activable
      hideIndex
      context={context}
      isMultiSelection={selectedTrackIds.length > 1}
    />
  );
});
