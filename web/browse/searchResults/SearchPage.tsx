import { useLayoutEffect } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { fetchSearch } from '../../core/search/searchOperations';
import { selectHasSearchFailed } from '../../core/search/searchSelectors';
import { searchActions } from '../../core/search/searchSlice';
import type { SearchSection } from '../../core/search/searchTypes';
import { LoadError } from '../../kit/base/pageParts/EmptyState';
import { useSearchText } from '../searchAddress';
import { useSearchTopResult } from '../searchCatalog';
import { CatalogSearchSections } from './CatalogSearchSections';
import { PlaylistsSearchSection, StationsSearchSection } from './MediaSearchSections';
import { NoSearchResults } from './NoSearchResults';
import { SearchOverviewSkeleton } from './SearchSkeletons';
import { SongsSearchSection } from './SongsSearchSection';
import { TopResultSection } from './TopResultSection';
import './SearchPage.css';

/** Marks the chip of the page that is open. */
export function useSearchSection(section: SearchSection) {
  const dispatch = useAppDispatch();
  useLayoutEffect(() => {
    dispatch(searchActions.setSection(section));
  }, [section, dispatch]);
}

/** The best of everything that was found. */
export function SearchPage() {
  const text = useSearchText();
  const { top, catalog } = useSearchTopResult(text);
  const isSearching = useAppSelector(({ search }) => search.loading);
  const isAskedFor = useAppSelector(({ search }) => search.query === text);
  const hasSongs = useAppSelector(({ search }) => search.songs.length > 0);
  const hasFailed = useAppSelector(selectHasSearchFailed);
  const dispatch = useAppDispatch();
  const retry = () => void dispatch(fetchSearch(text));
  useSearchSection('ALL');

  if (isSearching || (!top && (catalog.loading || !isAskedFor))) return <SearchOverviewSkeleton />;
  if (!top) return hasFailed ? <LoadError onRetry={retry} /> : <NoSearchResults searchValue={text} />;
  return (
    <div className="search-overview">
      {/* What shows below all the same is the page's own find. */}
      {hasFailed && <LoadError onRetry={retry} />}
      <div className={`search-overview-head ${hasSongs ? '' : 'is-single'}`}>
        <TopResultSection item={top} />
        {hasSongs && <SongsSearchSection />}
      </div>
      <PlaylistsSearchSection />
      <StationsSearchSection />
      <CatalogSearchSections catalog={catalog} />
    </div>
  );
}
