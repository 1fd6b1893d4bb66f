/*
 * Shows the songs in the search overview, cut to the rows that fit, and offers a retry button that
 * the tracks page uses too. Songs come in two parts with a status each, so tracks can be on screen
 * although a part has failed. The fitting row count and that failure decide which songs are
 * visible, and the visible songs decide the columns.
 */
import { useCallback, useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { fetchResults } from '../../core/search/searchOperations';
import { selectSearchStatus, selectSongsStatus } from '../../core/search/searchSelectors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';
import { isExternalTrack } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import { LoadError } from '../../kit/pageParts/EmptyState';
import { MediaSection } from '../../media/MediaSection';
import { SongViewCells } from '../../library/tracks/rows/SongViewCells';
import type { TrackRowCells } from '../../library/tracks/rows/songViewTypes';
import { SongRow } from '../../library/tracks/SongTable';
import { SongsTableRows } from '../../library/tracks/table/SongsTableRows';
import type { RowSelectionProps } from '../../library/tracks/table/songsTableTypes';
import { searchPath, useSearchText } from '../searchAddress';
import { detectArtistFocus } from './artistFocus';
import { useFittedRowCount } from './fittedRows';
import { SearchSongsSkeleton } from './SearchSkeletons';

const { TitleWithCover, Licensing, AddToLiked, Time, Actions } = SongViewCells;

/**
 * Derives the widths from the fields, so that both arrays keep the same length and order. Only
 * `Time` has a fixed width: `CELLS` gets `[undefined, undefined, 64, undefined]`.
 */
const toCells = (fields: TrackRowCells['fields']): TrackRowCells => ({
  fields,
  fieldWidths: fields.map(field => (field === Time ? 64 : undefined)),
});
const CELLS = toCells([TitleWithCover, AddToLiked, Time, Actions]);
/** Only used if there are tracks of other catalogues: the column for their licensing is wide. */
const CELLS_WITH_LICENSING = toCells([TitleWithCover, Licensing, AddToLiked, Time, Actions]);

/** The first tracks, as many as fit the window. */
export function SongsSearchSection() {
  const status = useAppSelector(selectSongsStatus);
  if (status === 'waiting') return <SearchSongsSkeleton rows={3} />;
  // A failed status also mounts the list, because the retry button is inside it.
  return status !== 'empty' && <FoundSongs />;
}

function FoundSongs() {
  const { t } = useTranslation('search');
  const text = useSearchText();
  const found = useAppSelector(({ search }) => search.songs);
  const list = useRef<HTMLDivElement>(null);
  const count = useFittedRowCount(list);
  // With room for 6 rows, a failure leaves 5 tracks and the error.
  const isPartMissing = useAppSelector(selectIsPartMissing);
  // The error replaces the last track, so that nothing below moves.
  const songs = useMemo(
    () => found.slice(0, isPartMissing ? count - 1 : count),
    [found, count, isPartMissing],
  );
  // Looks at all found tracks, not just the visible ones, so the title doesn't change when a
  // different number of rows fits.
  const artist = useMemo(() => detectArtistFocus(text, found), [text, found]);
  // Only visible tracks count here: an external track beyond the cut doesn't bring in the wide
  // column.
  const cells = songs.some(isExternalTrack) ? CELLS_WITH_LICENSING : CELLS;
  // Changes together with the visible songs and the cells, since every row is handed both.
  const renderRow = useCallback(
    (song: Track, index: number, selection: RowSelectionProps) => (
      <SongRow {...selection} {...{ song, index, songs, cells }} hideIndex view="LIST" />
    ),
    [songs, cells],
  );
  // The link to all tracks appears as soon as one is cut off, even if only the error took its
  // place: 6 found tracks with 5 shown are enough.
  return (
    <MediaSection
      title={artist ? t('Featuring {{artist}}', { artist }) : t('Songs')}
      moreUrl={found.length > songs.length ? searchPath(text, 'tracks') : undefined}
    >
      <div ref={list} className="found-songs">
        <SongsTableRows view="LIST" items={songs} renderItem={renderRow} enableMultiSelection />
        <MissingSongs />
      </div>
    </MediaSection>
  );
}

/**
 * One failed part is enough, even if the other is still loading or has delivered tracks.
 */
const selectIsPartMissing = (state: RootState) =>
  (['songs', 'outsideSongs'] as const).some(part => selectSearchStatus(state, part) === 'failed');

/** A retry button, shown if a part of the tracks failed to load. */
export function MissingSongs() {
  const text = useSearchText();
  const isPartMissing = useAppSelector(selectIsPartMissing);
  const dispatch = useAppDispatch();
  return isPartMissing && <LoadError onRetry={() => dispatch(fetchResults(text))} />;
}
