import { useAppSelector } from '../../core/hooks';
import { fetchPlaylists, fetchStations } from '../../core/search/searchOperations';
import { LoadError } from '../../kit/base/pageParts/EmptyState';
import { useSearchText } from '../searchAddress';
import { useSearchCatalog } from '../searchCatalog';
import { CatalogSearchSections, type CatalogKind } from './CatalogSearchSections';
import { PlaylistsSearchSection, StationsSearchSection } from './MediaSearchSections';
import { NoSearchResults } from './NoSearchResults';
import { useSearchSection } from './SearchPage';
import { SearchCardsSkeleton, SearchOverviewSkeleton } from './SearchSkeletons';
import { useSearchLoad } from './useSearchLoad';

export function SearchStationsPage() {
  useSearchSection('STATIONS');
  const load = useSearchLoad(fetchStations, useSearchText());
  const isEmpty = useAppSelector(({ search }) => search.stations.length === 0);
  return (isEmpty && waitOrFail(load)) || <StationsSearchSection showAll />;
}

export function SearchPlaylistPage() {
  useSearchSection('PLAYLISTS');
  const load = useSearchLoad(fetchPlaylists, useSearchText());
  const isEmpty = useAppSelector(({ search }) => search.playlists.length === 0);
  return (isEmpty && waitOrFail(load)) || <PlaylistsSearchSection showAll />;
}

/** What stands in place of cards that didn't come yet. */
function waitOrFail({ isLoading, hasFailed, retry }: ReturnType<typeof useSearchLoad>) {
  if (isLoading) return <SearchCardsSkeleton />;
  return hasFailed && <LoadError onRetry={retry} />;
}

export function SearchSchedulesPage() {
  useSearchSection('SCHEDULES');
  return <SearchCatalogFilterPage kinds={SCHEDULES} />;
}

export function SearchCategoriesPage() {
  useSearchSection('CATEGORIES');
  return <SearchCatalogFilterPage kinds={CATEGORIES} />;
}

const SCHEDULES: readonly CatalogKind[] = ['schedules'];
const CATEGORIES: readonly CatalogKind[] = ['genres', 'moods', 'businessTypes'];

function SearchCatalogFilterPage({ kinds }: { kinds: readonly CatalogKind[] }) {
  const text = useSearchText();
  const catalog = useSearchCatalog(text);
  if (catalog.loading) return <SearchOverviewSkeleton />;
  const hasMatches = kinds.some(kind => catalog[kind].length > 0);
  if (!hasMatches) return <NoSearchResults searchValue={text} />;
  return <CatalogSearchSections catalog={catalog} kinds={kinds} showAll />;
}
