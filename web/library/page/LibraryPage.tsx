/*
 * Draws the library page from the `yourLibrary` state: the header on top, and below it the content
 * for the chosen filter. The filter `ALL` gives one mixed list, whose items come sorted from a
 * selector, are deferred, pass through `useSteadyOrder` and end up as cards or table rows. The
 * other filters show the library's own sections instead. The measured height of the sticky bar
 * goes down from `LibraryPageContent`, as padding for the content and as the offset for the
 * table's sticky header.
 */
import { useDeferredValue, useEffect, useLayoutEffect, useRef, useState, type RefObject } from 'react';
import { shallowEqual } from 'react-redux';
import { selectUser } from '../../core/auth/authSelectors';
import { reloadLibrary } from '../../core/library/libraryOperations';
import { selectLibraryLoading, selectLibraryPageItems } from '../../core/library/librarySelectors';
import type { LibraryItem } from '../../core/library/libraryTypes';
import type { ViewMode } from '../../core/listTypes';
import { ANCHOR_CLASSES } from '../../core/pages/anchors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';
import { uiActions } from '../../core/ui/uiActions';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { StickyPageHeader } from '../../kit/pageParts/StickyPageHeader';
import { DEFAULT_BACKGROUND_COLOR } from '../../kit/pictures/imageColours';
import { useIsWindowUpTo } from '../../kit/screen/windowWidth';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { GridCardSkeletons } from '../../media/GridCardSkeletons';
import { MediaItemCard } from '../../media/MediaItemCard';
import { LibraryLoadError } from '../LibraryLoadError';
import { SharedPlaylistsRow } from '../rows/SharedPlaylistsRow';
import { YourPlaylists } from '../rows/YourPlaylists';
import { YourSchedules } from '../rows/YourSchedules';
import { YourStations } from '../rows/YourStations';
import { useGrowingList } from '../useGrowingList';
import { LibraryPageHeader } from './LibraryPageHeader';
import { LibraryPageToolbar } from './LibraryPageToolbar';
import { LibraryTable } from './LibraryTable';
import { LibraryTableEmpty } from './LibraryTableEmpty';
import { useLibraryPageUrlSync } from './useLibraryPageUrlSync';
import { useSteadyOrder } from './useSteadyOrder';
import { YourTracks } from './YourTracks';
import './LibraryPage.css';

/**
 * Holds the URL sync and the loading, so that both work while nothing is drawn yet. The content is
 * mounted only when there is a user and the URL hook returns true.
 */
export function LibraryPage({ container }: PageProps) {
  const user = useAppSelector(selectUser);
  const dispatch = useAppDispatch();
  const isOpen = useLibraryPageUrlSync();

  useEffect(() => {
    dispatch(uiActions.collapseLibrary());
  }, [dispatch]);
  // Also runs when the user becomes known after the page was opened, or when the user object is
  // replaced. Without a user nothing is requested.
  useEffect(() => {
    if (user) dispatch(reloadLibrary());
  }, [user, dispatch]);

  return user && isOpen && <LibraryPageContent container={container} />;
}

function LibraryPageContent({ container }: PageProps) {
  // Serves two purposes: the sticky header takes it as its section, and `useBarHeight` searches it
  // for the bar.
  const page = useRef<HTMLDivElement>(null);
  const filter = useAppSelector(({ yourLibrary }) => yourLibrary.pageFilter);
  const isSearched = useAppSelector(selectIsSearched);
  const isPhone = useIsWindowUpTo('phone');
  // With a bar of 100 pixels, the content gets 100 - 58 = 42 pixels of padding and the table
  // header sticks at 99, one pixel under the bar's lower edge. On a phone there is no such bar, so
  // the height is 58 and the padding 0.
  const barHeight = useBarHeight(page, !isPhone);
  return (
    <div ref={page} className="library-page">
      {isPhone ? (
        <LibraryPageHeader />
      ) : (
        <StickyPageHeader
          color={DEFAULT_BACKGROUND_COLOR}
          container={container}
          sectionContainer={page}
          activeHeider={20}
        >
          <LibraryPageHeader />
        </StickyPageHeader>
      )}
      <div className="library-page-content" style={{ paddingTop: barHeight - BAR_HEIGHT }}>
        {filter === 'ALL' && <AllItems container={container} stickyHeaderTop={Math.max(0, barHeight - 1)} />}
        {filter === 'STATIONS' && <YourStations isLibrary />}
        {filter === 'PLAYLISTS' && (
          <>
            <SharedPlaylistsRow isLibrary />
            <YourPlaylists isLibrary />
          </>
        )}
        {filter === 'SCHEDULES' && <YourSchedules isLibrary />}
        {filter === 'TRACKS' && <YourTracks />}
        {/* The style sheet hides this message if there is a row above it. */}
        {filter !== 'ALL' && isSearched && <LibraryTableEmpty />}
      </div>
    </div>
  );
}

/** Height of the bar with one line of chips, in pixels. */
const BAR_HEIGHT = 58;

/**
 * Returns the height of the bar. It covers the top of the page, so with more lines of chips the content begins further
 * down.
 */
function useBarHeight(page: RefObject<HTMLElement | null>, hasBar: boolean) {
  const [height, setHeight] = useState(BAR_HEIGHT);
  // An observer reports once when it starts to observe, so no separate first measurement is
  // needed. Later reports follow when the chips wrap into more or fewer lines.
  useLayoutEffect(() => {
    // The bar is found by its class, so it has to be in the document when this effect runs. The
    // dependency on `hasBar` repeats the search after the window changes between phone and wider
    // sizes.
    const bar = page.current?.querySelector<HTMLElement>(`.${ANCHOR_CLASSES.navHeader}`);
    if (!hasBar || !bar) return;
    const observer = new ResizeObserver(() => setHeight(Math.ceil(bar.offsetHeight)));
    observer.observe(bar);
    return () => observer.disconnect();
  }, [page, hasBar]);
  // The state may still hold the height of a bar that is gone, so `hasBar` decides first. The
  // result is never below `BAR_HEIGHT`, which keeps the padding from becoming negative.
  return hasBar ? Math.max(BAR_HEIGHT, height) : BAR_HEIGHT;
}

function AllItems({ container, stickyHeaderTop }: PageProps & { stickyHeaderTop: number }) {
  // The selector builds a new object at every call. Comparing its four fields avoids a new render
  // after each unrelated change of the store.
  const newest = useAppSelector(selectPageList, shallowEqual);
  // Deferred, so that the search field responds immediately.
  const { sorted, question, isLoading, search } = useDeferredValue(newest);
  // Items keep their places while `question` stays the same, and are sorted anew when it changes.
  // Both values come from the same deferred object, so a list is not paired with the question of
  // another one.
  const items = useSteadyOrder(sorted, question);
  // Scrolls to the top when the search changes.
  useLayoutEffect(() => {
    // Uses the deferred search, so the jump happens together with the new results and before they
    // are painted. `instant` overrides a smooth scrolling set by a style sheet.
    container?.current?.scrollTo({ top: 0, behavior: 'instant' });
  }, [container, search]);
  // Read without deferring, so a change of the view is not held back like the list.
  const view = useAppSelector(({ yourLibrary }) => yourLibrary.pageView);
  const isSearched = useAppSelector(selectIsSearched);
  return (
    <>
      <LibraryPageToolbar count={isLoading ? null : items.length} />
      <LibraryLoadError />
      {isLoading ? (
        <LibraryPageSkeleton view={view} />
      ) : isSearched && items.length === 0 ? (
        <LibraryTableEmpty />
      ) : view === 'GRID' ? (
        <CardGrid items={items} container={container} />
      ) : (
        <LibraryTable
          items={items}
          view={view}
          scrollContainer={container}
          stickyHeaderTop={stickyHeaderTop}
        />
      )}
    </>
  );
}

/**
 * Spaces alone don't count as a search.
 */
const selectIsSearched = ({ yourLibrary }: RootState) => yourLibrary.pageSearch.trim() !== '';

/**
 * `question` names everything that decides the order and selection, for example
 * `ALL,name,asc,morn`. It is joined to a string because strings compare by value; an array would
 * be new at each call and defeat `shallowEqual`.
 */
function selectPageList(state: RootState) {
  const { pageSearch, pageFilter, pageOrderBy, pageOrderDirection } = state.yourLibrary;
  return {
    sorted: selectLibraryPageItems(state),
    question: [pageFilter, pageOrderBy, pageOrderDirection, pageSearch].join(),
    isLoading: selectLibraryLoading(state),
    search: pageSearch,
  };
}

/**
 * Draws just the part of the items that `useGrowingList` returns, followed by its `end`. The keys
 * are item ids, so a card keeps its state when the order changes.
 */
function CardGrid({ items, container }: PageProps & { items: readonly LibraryItem[] }) {
  const { shown, end } = useGrowingList(items, container);
  return (
    <div className="library-page-grid">
      {shown.map(item => (
        <div key={item.id}>
          <MediaItemCard item={item} />
        </div>
      ))}
      {end}
    </div>
  );
}

/**
 * Imitates the view that will follow: 12 cards for the grid, otherwise 8 rows. Only `LIST` rows
 * have the square for a cover, as in the table.
 */
const LibraryPageSkeleton = ({ view }: { view: ViewMode }) =>
  view === 'GRID' ? (
    <div className="library-page-grid" data-testid="library-skeleton">
      <GridCardSkeletons count={12} />
    </div>
  ) : (
    <div data-testid="library-skeleton" aria-hidden>
      {Array.from({ length: 8 }, (_, key) => (
        <div key={key} className="library-page-skeleton-row">
          {view === 'LIST' && <Skeleton width={40} height={40} />}
          <Skeleton width={220} height={14} />
        </div>
      ))}
    </div>
  );
