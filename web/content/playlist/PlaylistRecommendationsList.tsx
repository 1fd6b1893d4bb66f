/*
 * Fills one table with either search results or recommended tracks, each with a cell to add the
 * track. The search term in the store decides which list is used, and each list has its own
 * loading flag there. The chosen list is cut to a limit for drawing, while the rows still receive
 * all of it. A button below asks for more recommendations as long as there are fewer than the
 * limit.
 */
import { useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { refreshRecommendations } from '../../core/playlists/playlistOperations';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { Track } from '../../core/tracks/trackTypes';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { TableHeaders } from '../../library/tracks/headers/TableHeaders';
import { SongViewCells } from '../../library/tracks/rows/SongViewCells';
import { SongRow } from '../../library/tracks/SongTable';
import { SongsTable } from '../../library/tracks/table/SongsTable';
import type { RowSelectionProps } from '../../library/tracks/table/songsTableTypes';
import { TRACK_COLUMNS } from '../../library/tracks/trackColumns';
import { AddRecommendationCell } from './AddRecommendationButton';
import { useRecommendations } from './recommendations';

const { title, genres, bpm, releaseYear } = TRACK_COLUMNS;
/**
 * Spread after a column's own settings, so these values win. The title only gets `resizable:
 * false` and keeps its own `toggleable`.
 */
const FIXED = { toggleable: false, resizable: false };

const RECOMMENDATION_TABLE_COLUMNS = [
  { ...title, resizable: false, minWidth: 100, cellComponent: SongViewCells.TitleWithPlayableCover },
  { ...genres, ...FIXED, hideBelowWidth: 901 },
  { ...bpm, ...FIXED, hideBelowWidth: 901 },
  { ...releaseYear, ...FIXED, hideBelowWidth: 1101 },
  {
    key: 'actions',
    headerComponent: TableHeaders.Space,
    cellComponent: AddRecommendationCell,
    // The width of the header. Together with the column menu (48 px), it is as wide as the cells.
    defaultWidth: 72,
    alwaysVisible: true,
  },
];

const RECOMMENDATION_LIST_LIMIT = 30;
/**
 * One shared array, so `items` keeps its identity even if the results change while they are still
 * loading.
 */
const NO_TRACKS: Track[] = [];

/** Shows the search results, or recommended tracks if the search field is empty. */
export function PlaylistRecommendationsList() {
  const { t } = useTranslation('playlist');
  const dispatch = useAppDispatch();
  const isSearching = useAppSelector(({ playlist }) => playlist.searchTerm !== '');
  const found = useAppSelector(({ playlist }) => playlist.searchResults);
  const recommended = useRecommendations();
  const isLoadingResults = useAppSelector(({ playlist }) => playlist.loadingSearchResults);
  // Recommendations also load after each added track. The shown ones stay meanwhile.
  const isLoadingRecommendations = useAppSelector(({ playlist }) => playlist.loadingRecommendations);
  // The uncut list. With 45 results, 30 rows are drawn, but each row gets all 45 as `songs`.
  const songs = isSearching ? found : recommended;
  // During a search, results of the previous term are hidden until the new ones arrive.
  const shown = useMemo(
    () => (isSearching && isLoadingResults ? NO_TRACKS : songs.slice(0, RECOMMENDATION_LIST_LIMIT)),
    [isSearching, isLoadingResults, songs],
  );
  const drawRow = useCallback(
    (song: Track, index: number, selection: RowSelectionProps) => (
      <SongRow {...selection} {...{ song, index, songs }} hideIndex view="LIST" />
    ),
    [songs],
  );
  // With 29 recommendations the button shows, with 30 it is gone, since further tracks wouldn't be
  // drawn. It doesn't belong to a search, so it is hidden then.
  return (
    <>
      <SongsTable
        view="LIST"
        columns={RECOMMENDATION_TABLE_COLUMNS}
        storageKey="orvalia:recommendations-columns"
        showHeader={shown.length > 0}
        stickyHeaderTop={59}
        stickyHeaderInset={30}
        stickyHeaderOnly
        items={shown}
        renderItem={drawRow}
        enableMultiSelection
        loading={isSearching ? isLoadingResults : isLoadingRecommendations}
      />
      {!isSearching && songs.length < RECOMMENDATION_LIST_LIMIT && (
        <BaseButton
          size="small"
          className="more-recommendations"
          title={t('Get more recommendations')}
          loading={isLoadingRecommendations}
          onClick={() => void dispatch(refreshRecommendations())}
        />
      )}
    </>
  );
}
