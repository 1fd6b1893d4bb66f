/*
 * Shows the tracks of the open category page as cards or as a table, depending on the `view` in
 * the genre state. The dropdown changes that value, and both forms read the same tracks and
 * loading flag from the store. The cards start playback here, while the table is left to
 * `SongTable`.
 */
import { useCallback, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { genreActions } from '../../core/genre/genreSlice';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { useGridColumnCount } from '../../kit/lists/gridSizing';
import type { MediaItem } from '../../media/mediaItem';
import { MediaItemList } from '../../media/MediaItemList';
import { MediaSection } from '../../media/MediaSection';
import { ViewModeDropdown } from '../../media/ViewModeDropdown';
import type { TableView } from '../../library/tracks/table/songsTableTypes';
import { NoTracks } from '../../library/tracks/NoTracks';
import { SongTable } from '../../library/tracks/SongTable';
import { TRACK_COLUMNS } from '../../library/tracks/trackColumns';
import { pressPlay } from '../../playback/start/pressPlay';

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
      <div className="category-tracks">{view === 'GRID' ? <TrackCards /> : <TrackTable view={view} />}</div>
    </MediaSection>
  );
}

function TrackCards() {
  const tracks = useAppSelector(({ genre }) => genre.tracks);
  const isLoading = useAppSelector(({ genre }) => genre.loading);
  const box = useRef<HTMLDivElement>(null);
  // With 23 tracks in 5 columns, 23 - 3 = 20 cards are shown. With 4 tracks all stay, as there is
  // no full row to keep. Without a column count, `wholeRows` is undefined and `slice` returns all
  // tracks.
  const columns = useGridColumnCount(box, true);
  const dispatch = useAppDispatch();

  // Leaves out the last row if it isn't full.
  const wholeRows =
    columns && tracks.length > columns ? tracks.length - (tracks.length % columns) : undefined;
  const play = useCallback(
    ({ id, coverImage }: MediaItem) => {
      // The context has all tracks, including those cut from the last row, so playback can go on
      // past the visible cards. The card only passes a media item, hence the search by id.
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
        emptyState={<NoTracks />}
      />
    </div>
  );
}

const { title, artists, genres, bpm, language, styles, releaseYear, liked, time, actions } = TRACK_COLUMNS;
/**
 * Sets the order of the columns. Outside the component it stays the same array for all renders.
 */
const COLUMNS = [title, artists, genres, bpm, language, styles, releaseYear, liked, time, actions];

/**
 * The header is hidden if there are no tracks and none are loading, which leaves just the empty
 * state.
 */
function TrackTable({ view }: { view: TableView }) {
  const tracks = useAppSelector(({ genre }) => genre.tracks);
  const isLoading = useAppSelector(({ genre }) => genre.loading);
  return (
    <SongTable
      hideIndex
      view={view}
      columns={COLUMNS}
      storageKey="orvalia:genre-columns"
      showHeader={tracks.length > 0 || isLoading}
      tracks={tracks}
      loading={isLoading}
      emptyNode={<NoTracks />}
    />
  );
}
