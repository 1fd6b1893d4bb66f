/*
 * Frames the pages of search results: takes the text from the address, starts the loading that the
 * sections share, and draws the chips above the section that the router has chosen. A chip only
 * navigates; the page that opens then reports its section to the store, and that marks the chip as
 * active. While the user types, the shared load gets an empty text until there is a pause.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Navigate, Outlet, useLocation, useParams } from 'react-router';
import { ROUTES } from '../../core/pages/routes';
import { fetchResults } from '../../core/search/searchOperations';
import { selectEmptySearchSections } from '../../core/search/searchSelectors';
import type { SearchSection } from '../../core/search/searchTypes';
import { useAppSelector } from '../../core/store/hooks';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { useIsMobile } from '../../kit/screen/windowWidth';
import { loadModule } from '../../texts/loadModule';
import { ChipPage, SectionChips } from '../ChipPage';
import { PhoneSearchField } from '../PhoneSearchField';
import {
  SEARCH_DEBOUNCE_MS,
  searchPath,
  useGoTo,
  useSearchText,
  type ResultsSection,
  type TypingState,
} from '../searchAddress';
import { useSearchCatalog } from '../searchCatalog';
import { useSearchLoad } from './useSearchLoad';
import { useSearchRelated } from './useSearchRelated';

/** The results of a search. Chips select one kind of result, which `Outlet` renders. */
export function SearchContainer({ container }: PageProps) {
  const { t } = useTranslation('search');
  const text = useSearchText();
  // All chips need these results, whichever section is open.
  useSearchLoad(fetchResults, useDebouncedText(text));
  useSearchRelated(text);
  // Runs once after mounting. A failed preload is swallowed, since nothing here waits for it.
  useEffect(() => {
    // Preloads the page, so that its chip opens it at once.
    loadModule(() => import('./SearchSongsPage')).catch(() => {});
  }, []);
  // The search text can only be blank if the URL was typed by hand.
  if (useParams().search?.trim() === '') return <Navigate replace to={ROUTES.SEARCH} />;
  return (
    <ChipPage
      title={t('Search results for "{{searchTerm}}"', { searchTerm: text })}
      container={container}
      header={<SearchResultsHeader />}
    >
      <Outlet />
    </ChipPage>
  );
}

/** Returns an empty text while the user is typing, so that no requests are sent and the old results stay. */
function useDebouncedText(text: string): string {
  // The state is null if the navigation brought none, and such a text counts as not typed.
  const isTyped = Boolean((useLocation().state as TypingState | null)?.isContinued);
  const [debouncedText, setDebouncedText] = useState(text);
  useEffect(() => {
    // Each change cancels the previous timer: if "jaz" replaces "ja" within the delay, "ja" is
    // never stored and only "jaz" can follow.
    const timer = setTimeout(setDebouncedText, isTyped ? SEARCH_DEBOUNCE_MS : 0, text);
    return () => clearTimeout(timer);
  }, [text, isTyped]);
  // A text that wasn't typed passes through in the same render, without waiting for the timer. A
  // typed one is held back until the timer has stored it, except for the very first text, which
  // the state already holds.
  return isTyped && debouncedText !== text ? '' : text;
}

/**
 * Path part for each chip; the overview has none. The `Record` type makes the compiler demand an
 * entry for every new section.
 */
const PATHS: Record<SearchSection, ResultsSection> = {
  ALL: '',
  TRACKS: 'tracks',
  STATIONS: 'stations',
  PLAYLISTS: 'playlists',
  SCHEDULES: 'schedules',
  CATEGORIES: 'categories',
};

function SearchResultsHeader() {
  const { t } = useTranslation('home');
  const text = useSearchText();
  const active = useAppSelector(({ search }) => search.section);
  const isEmpty = useAppSelector(selectEmptySearchSections);
  const { genres, moods, businessTypes, schedules, loading } = useSearchCatalog(text);
  const goTo = useGoTo();
  const isMobile = useIsMobile();
  // One match in any of the three lists keeps the categories chip enabled. Both catalogue chips
  // also stay enabled while the catalogue loads, because an empty list proves nothing until then.
  const hasCategories = [genres, moods, businessTypes].some(({ length }) => length > 0);
  return (
    <>
      {isMobile && <PhoneSearchField />}
      <SectionChips<SearchSection>
        active={active}
        onChoose={section => goTo(searchPath(text, PATHS[section]))}
        chips={[
          { section: 'ALL', text: t('ALL') },
          { section: 'TRACKS', text: t('TRACKS'), isDisabled: isEmpty.tracks },
          { section: 'STATIONS', text: t('STATIONS'), isDisabled: isEmpty.stations },
          { section: 'PLAYLISTS', text: t('PLAYLISTS'), isDisabled: isEmpty.playlists },
          { section: 'SCHEDULES', text: t('SCHEDULES'), isDisabled: !loading && schedules.length === 0 },
          { section: 'CATEGORIES', text: t('CATEGORIES'), isDisabled: !loading && !hasCategories },
        ]}
      />
    </>
  );
}
