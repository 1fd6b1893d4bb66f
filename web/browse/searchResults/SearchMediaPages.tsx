/*
 * Provides the pages behind four of the chips, in two patterns. Stations and playlists run a load
 * of their own and follow its status in the store, while schedules and categories pick their kinds
 * from the catalogue for the current text. Each page reports its section to mark the chip, then
 * leaves the waiting and empty states to the component that its pattern shares.
 */
import type { ComponentType } from 'react';
import { fetchPlaylists, fetchStations } from '../../core/search/searchOperations';
import { listStatus } from '../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { LoadError } from '../../kit/pageParts/EmptyState';
import type { PremadeKind } from '../premades';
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
  return <FoundMediaPage kind="stations" load={fetchStations} Section={StationsSearchSection} />;
}

export function SearchPlaylistPage() {
  useSearchSection('PLAYLISTS');
  return <FoundMediaPage kind="playlists" load={fetchPlaylists} Section={PlaylistsSearchSection} />;
}

type FoundMediaPageProps = {
  kind: PremadeKind;
  load: (text: string) => AppThunk<unknown>;
  Section: ComponentType<{ showAll: boolean }>;
};

function FoundMediaPage({ kind, load, Section }: FoundMediaPageProps) {
  const text = useSearchText();
  useSearchLoad(load, text);
  const status = useAppSelector(({ search }) => listStatus(search, kind));
  const dispatch = useAppDispatch();
  if (status === 'waiting') return <SearchCardsSkeleton />;
  if (status === 'failed') return <LoadError onRetry={() => void dispatch(load(text))} />;
  // Any other status ends here. If nothing was found, the section itself falls back to related
  // items or renders nothing.
  return <Section showAll />;
}

export function SearchSchedulesPage() {
  useSearchSection('SCHEDULES');
  return <SearchCatalogFilterPage kinds={SCHEDULES} />;
}

export function SearchCategoriesPage() {
  useSearchSection('CATEGORIES');
  return <SearchCatalogFilterPage kinds={CATEGORIES} />;
}

/**
 * Defined below the pages that use them, which works because they are read only when a page
 * renders, after the module has been evaluated.
 */
const SCHEDULES: readonly CatalogKind[] = ['schedules'];
const CATEGORIES: readonly CatalogKind[] = ['genres', 'moods', 'businessTypes'];

function SearchCatalogFilterPage({ kinds }: { kinds: readonly CatalogKind[] }) {
  const text = useSearchText();
  const catalog = useSearchCatalog(text);
  // Must come before the check for matches, or lists that are still empty would pass for a search
  // without results.
  if (catalog.loading) return <SearchOverviewSkeleton />;
  // Only the kinds of this page count: with 3 genres and no schedules, the schedules page reports
  // no results.
  const hasMatches = kinds.some(kind => catalog[kind].length > 0);
  if (!hasMatches) return <NoSearchResults searchValue={text} />;
  return <CatalogSearchSections catalog={catalog} kinds={kinds} showAll />;
}
