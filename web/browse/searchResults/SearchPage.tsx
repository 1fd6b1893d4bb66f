/*
 * Builds the overview of a search from parts that arrive separately: top result and catalogue,
 * songs, and stations with playlists. Without a top result the page shows a single state as a
 * whole; with one, the parts show their own skeletons, errors or items. The hook for the active
 * chip is shared with the pages of the single sections.
 */
import { useLayoutEffect } from 'react';
import { fetchResults } from '../../core/search/searchOperations';
import { selectHasSearched, selectSearchStatus, selectSongsStatus } from '../../core/search/searchSelectors';
import { searchActions } from '../../core/search/searchSlice';
import type { SearchSection } from '../../core/search/searchTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { LoadError } from '../../kit/pageParts/EmptyState';
import { useSearchText } from '../searchAddress';
import { useSearchTopResult } from '../searchCatalog';
import { CatalogSearchSections } from './CatalogSearchSections';
import { PlaylistsSearchSection, StationsSearchSection } from './MediaSearchSections';
import { NoSearchResults } from './NoSearchResults';
import { SearchOverviewSkeleton, SearchRowsSkeleton, SearchSongsSkeleton } from './SearchSkeletons';
import { SongsSearchSection } from './SongsSearchSection';
import { TopResultSection } from './TopResultSection';
import './SearchPage.css';

/** Activates the chip of the page that is open. */
export function useSearchSection(section: SearchSection) {
  const dispatch = useAppDispatch();
  // A layout effect runs before the browser paints, so the previous chip isn't seen as active for
  // a moment.
  useLayoutEffect(() => {
    dispatch(searchActions.setSection(section));
  }, [section, dispatch]);
}

/** The best results of all kinds. Parts that are slow or have failed don't delay the others. */
export function SearchPage() {
  const text = useSearchText();
  const { top, catalog } = useSearchTopResult(text);
  const hasSearched = useAppSelector(selectHasSearched);
  const isAskedFor = useAppSelector(({ search }) => search.query === text);
  const songs = useAppSelector(selectSongsStatus);
  const media = useAppSelector(state => selectSearchStatus(state, 'search'));
  const dispatch = useAppDispatch();
  useSearchSection('ALL');

  // Once a search has run, a top result ends this skeleton even if the catalogue is still loading.
  // Without one, the page also waits until the query in the store equals the text in the address,
  // because until then the statuses belong to another search.
  if (!hasSearched || (!top && (catalog.loading || !isAskedFor))) return <SearchOverviewSkeleton />;
  const failure = <LoadError onRetry={() => dispatch(fetchResults(text))} />;
  if (!top) {
    // Waiting goes before failure: if the songs have failed but the media are still loading, the
    // skeleton stays. "No results" appears only when neither is waiting or failed.
    if ([songs, media].includes('waiting')) return <SearchSongsSkeleton />;
    return [songs, media].includes('failed') ? failure : <NoSearchResults searchValue={text} />;
  }
  return (
    <div className="search-overview">
      <div className={`search-overview-head ${songs === 'empty' ? 'is-single' : ''}`}>
        <TopResultSection item={top} />
        <SongsSearchSection />
      </div>
      {media === 'failed' && failure}
      {media === 'waiting' && <SearchRowsSkeleton />}
      <PlaylistsSearchSection />
      <StationsSearchSection />
      <CatalogSearchSections catalog={catalog} />
    </div>
  );
}
