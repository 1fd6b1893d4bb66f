/*
 * Renders the tracks page of a search from the songs in the store and asks for more at the end of
 * the table. It doesn't start the first load itself: the container around all result pages does
 * that, for the overview and this page alike.
 */
import { fetchMoreSongs } from '../../core/search/searchOperations';
import { selectSongsStatus } from '../../core/search/searchSelectors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { SongTable } from '../../library/tracks/SongTable';
import { TRACK_COLUMNS } from '../../library/tracks/trackColumns';
import { useSearchText } from '../searchAddress';
import { useSearchSection } from './SearchPage';
import { SearchSongsSkeleton } from './SearchSkeletons';
import { MissingSongs } from './SongsSearchSection';

const { index, title, artists, genres, bpm, releaseYear, liked, time, actions } = TRACK_COLUMNS;
/**
 * Built once for the module, so the table gets the same array on every render.
 */
const COLUMNS = [index, title, artists, genres, bpm, releaseYear, liked, time, actions];

/** All tracks that the search found. Scrolling to the end loads more. */
export function SearchSongsPage({ container }: PageProps) {
  useSearchSection('TRACKS');
  const text = useSearchText();
  const tracks = useAppSelector(({ search }) => search.songs);
  // Null marks the end of the results; any other value, even 0, means that more can be loaded.
  const hasMore = useAppSelector(({ search }) => search.moreSongsFrom !== null);
  const status = useAppSelector(selectSongsStatus);
  const dispatch = useAppDispatch();

  if (status === 'waiting') return <SearchSongsSkeleton />;
  // The table and the retry button can appear together, since one part of the songs may fail after
  // another has loaded.
  return (
    <>
      {tracks.length > 0 && (
        <SongTable
          view="LIST"
          columns={COLUMNS}
          storageKey="orvalia:search-songs-columns"
          tracks={tracks}
          virtualized
          scrollContainer={container}
          onEndReached={() => hasMore && void dispatch(fetchMoreSongs(text))}
        />
      )}
      <MissingSongs />
    </>
  );
}
