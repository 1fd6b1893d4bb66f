import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { fetchMoreSongs, fetchSongs } from '../../core/search/searchOperations';
import { LoadError } from '../../kit/base/pageParts/EmptyState';
import type { PageProps } from '../../kit/base/pageParts/pageProps';
import { SongTable } from '../../library/tracks/SongTable';
import { TRACK_COLUMNS } from '../../library/tracks/trackColumns';
import { useSearchText } from '../searchAddress';
import { useSearchSection } from './SearchPage';
import { SearchSongsSkeleton } from './SearchSkeletons';
import { useSearchLoad } from './useSearchLoad';

const { index, title, artists, genres, bpm, releaseYear, liked, time, actions } = TRACK_COLUMNS;
const COLUMNS = [index, title, artists, genres, bpm, releaseYear, liked, time, actions];

/** All tracks that the search found; more come as the reader goes on. */
export function SearchSongsPage({ container }: PageProps) {
  useSearchSection('TRACKS');
  const text = useSearchText();
  const { hasFailed, retry } = useSearchLoad(fetchSongs, text);
  const tracks = useAppSelector(({ search }) => search.songs);
  const hasMore = useAppSelector(({ search }) => search.songs.length < search.songsTotal);
  const isLoading = useAppSelector(({ search }) => search.loading || search.songsLoading);
  const dispatch = useAppDispatch();

  if (tracks.length === 0) {
    if (isLoading) return <SearchSongsSkeleton />;
    return hasFailed && <LoadError onRetry={retry} />;
  }
  return (
    <SongTable
      view="LIST"
      columns={COLUMNS}
      storageKey="orvalia:search-songs-columns"
      tracks={tracks}
      virtualized
      scrollContainer={container}
      onEndReached={() => hasMore && void dispatch(fetchMoreSongs(text))}
    />
  );
}
