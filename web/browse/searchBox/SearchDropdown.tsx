/*
 * Fills the panel below the search field: with matches for the text if there is one, otherwise
 * with what was played recently. Matches from the local catalogue are merged with those of the
 * service, so some can be listed before the service has answered. Both views draw their rows with
 * SearchHits and pass on the ref and callbacks they were given, which is how the keys of the field
 * reach whichever list is shown. While a skeleton or message stands in for the list, the ref has
 * no handle and Enter submits the text.
 */
import { useLayoutEffect, useMemo, useRef, useState, type ReactNode, type Ref } from 'react';
import { useTranslation } from 'react-i18next';
import { fetchRecentlyPlayed } from '../../core/home/homeOperations';
import { homeActions } from '../../core/home/homeSlice';
import type { SearchItem } from '../../core/search/searchTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { reloadMissingZones } from '../../core/zones/zonesOperations';
import { LoadError } from '../../kit/pageParts/EmptyState';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { mergeCatalogAndResults, pickCatalogSuggestions } from '../catalogue';
import { selectLastItems, selectRecentlyPlayedStatus } from '../home/homeStatus';
import { useWholeCatalog } from '../searchCatalog';
import { quote } from '../../texts/formats';
import { SearchHits, type HitKeys } from './SearchHits';
import './SearchDropdown.css';

type SearchDropdownProps = {
  ref: Ref<HitKeys>;
  /** If empty, the dropdown shows what was played recently. */
  query: string;
  results: SearchItem[];
  /**
   * True as long as `results` belong to another text than the current one.
   */
  isSearching: boolean;
  /** Called with the id of the row that Enter would choose. */
  onActiveChange: (id: string | undefined) => void;
  onSubmit: () => void;
  onClose: () => void;
};

/**
 * `hits` holds the ref as well as the callbacks, since the ref is an ordinary prop here.
 */
export const SearchDropdown = ({ query, results, isSearching, ...hits }: SearchDropdownProps) => (
  <Panel>
    {query ? <QuickResults {...{ query, results, isSearching }} {...hits} /> : <RecentItems {...hits} />}
  </Panel>
);

/**
 * The skeleton shows just when there is nothing to list yet. Rows from the catalogue, or old
 * results, stay visible during a search, so the list doesn't flicker with each letter.
 */
function QuickResults({ query, results, isSearching, ...hits }: SearchDropdownProps) {
  const { t } = useTranslation('search');
  const { genres, moods, businessTypes, schedules } = useWholeCatalog();
  // The four lists are named one by one, because the catalogue object also changes with its
  // loading state, which doesn't matter for the rows.
  const items = useMemo(() => {
    const suggestions = pickCatalogSuggestions([genres, moods, businessTypes, schedules], query);
    return mergeCatalogAndResults(suggestions, results);
  }, [genres, moods, businessTypes, schedules, results, query]);
  return (
    <>
      <SearchDropdownShortcuts />
      {isSearching && items.length === 0 ? (
        <SearchDropdownSkeleton />
      ) : (
        <>
          <SearchHits {...hits} query={query} items={items} label={t('Search results')} />
          <button type="button" className="search-all" onClick={hits.onSubmit}>
            {t('View all results for')} {quote(query)}
          </button>
        </>
      )}
    </>
  );
}

/**
 * Passes no query to SearchHits, so that list has no search row and its first item is row 0.
 */
function RecentItems(hits: Omit<SearchDropdownProps, 'query' | 'results' | 'isSearching'>) {
  const { t } = useTranslation(['search', 'home']);
  const items = useAppSelector(selectLastItems);
  const status = useAppSelector(selectRecentlyPlayedStatus);
  const dispatch = useAppDispatch();
  const title = t('Recently played', { ns: 'home' });
  const renderContent = () => {
    // Checked before the status, so items that are already known stay visible while they load
    // again or when that fails.
    if (items.length > 0) {
      const remove = (item: { type: string; id: string }) => dispatch(homeActions.removeRecentlyPlayed(item));
      return <SearchHits {...hits} items={items} label={title} onRemove={remove} />;
    }
    if (status === 'waiting') return <SearchDropdownSkeleton />;
    if (status === 'failed') {
      const retry = () => {
        // The recent items can't be shown without the zones, so a retry that left these out could
        // fail again for the same reason.
        dispatch(reloadMissingZones());
        void dispatch(fetchRecentlyPlayed({ force: true }));
      };
      return <LoadError onRetry={retry} />;
    }
    return <p className="search-nothing">{t('No recent activity')}</p>;
  };
  return (
    <>
      <div className="search-recent">
        <h2>{title}</h2>
        {items.length > 0 && (
          <button type="button" onClick={() => dispatch(homeActions.clearRecentlyPlayed(items))}>
            {t('Clear all')}
          </button>
        )}
      </div>
      {renderContent()}
    </>
  );
}

/** Animates its height when the content changes. */
function Panel({ children }: { children: ReactNode }) {
  const content = useRef<HTMLDivElement>(null);
  const [height, setHeight] = useState<number>();
  // A layout effect measures before the browser paints, so the first height is set without a
  // visible jump. It runs once, as the observer follows later changes of the content.
  useLayoutEffect(() => {
    const element = content.current;
    if (!element) return undefined;
    // Measures the inner element, whose height follows its content; the outer one has the height
    // that is set here. A content of 120.4 pixels is rounded up to 121 and gives 123.
    const measure = () => setHeight(Math.ceil(element.getBoundingClientRect().height) + 2);
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => observer.disconnect();
  }, []);
  return (
    <div
      role="presentation"
      className="search-dropdown"
      style={{ height }}
      // Keeps the focus in the search field.
      onMouseDown={event => event.preventDefault()}
    >
      <div ref={content} className="search-dropdown-content">
        {children}
      </div>
    </div>
  );
}

/**
 * Hidden from screen readers, which learn about the list from the attributes of the field.
 */
function SearchDropdownShortcuts() {
  const { t } = useTranslation('search');
  return (
    <div className="search-keys" aria-hidden>
      <kbd>↑</kbd>
      <kbd>↓</kbd>
      <span>{t('Navigate')}</span>
      <kbd>Enter</kbd>
      <span>{t('search', { ns: 'titles' })}</span>
    </div>
  );
}

/**
 * Uses the class names of the real rows, so that the placeholders take their layout from the same
 * styles.
 */
const SearchDropdownSkeleton = () => (
  <div aria-hidden>
    {Array.from({ length: 6 }, (_, key) => (
      <div key={key} className="search-hit">
        <Skeleton width={40} height={40} radius={4} />
        <div className="search-hit-texts">
          <Skeleton width="55%" height={12} />
          <Skeleton width="30%" height={10} />
        </div>
      </div>
    ))}
  </div>
);
