/*
 * Shows the items of the library panel as compact rows, normal rows or a grid of cards, with
 * skeletons while they load. `usePanelItems` delivers the items, the loading flag and a string
 * that stands for the current query, and the chosen view comes from the store. Rows go through a
 * virtual list, cards through a list that grows. Both wrap their items in `Choice`, which handles
 * the drawer on small windows.
 */
import { useDeferredValue, useLayoutEffect, useRef, type ReactNode, type RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import type { ViewMode } from '../../core/listTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { VirtualList } from '../../kit/lists/VirtualList';
import { useIsWindowUpTo } from '../../kit/screen/windowWidth';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { MediaItemCard } from '../../media/MediaItemCard';
import { useGrowingList } from '../useGrowingList';
import { LibraryCompactItem, LibraryItem } from './LibraryItem';
import { usePanelItems, type PanelItem } from './usePanelItems';
import './LibraryPanelList.css';

type LibraryPanelListProps = {
  /** The parent of the scroll container. */
  list: RefObject<HTMLElement | null>;
  isCollapsed: boolean;
  /** In pixels. */
  listBottomPadding: number;
};

export function LibraryPanelList({ list, isCollapsed, listBottomPadding }: LibraryPanelListProps) {
  const { t } = useTranslation('errors');
  // Deferred, so that the search field responds immediately.
  const { items, isLoading, question } = useDeferredValue(usePanelItems());
  const chosenView = useAppSelector(({ yourLibrary }) => yourLibrary.view);
  const isSearched = useAppSelector(({ yourLibrary }) => yourLibrary.search.trim() !== '');
  // The collapsed panel ignores the chosen view without changing it in the store, so the view is
  // back once the panel expands.
  const view = isCollapsed ? 'LIST' : chosenView;
  // Scrolls to the top when filter, search or sort order change.
  useLayoutEffect(() => {
    // The first child of `list` has to be the element that scrolls. Before the list is mounted, or
    // without a child, nothing happens. `instant` overrides smooth scrolling set in CSS.
    list.current?.firstElementChild?.scrollTo({ top: 0, behavior: 'instant' });
  }, [list, question]);

  // This comes before the check for an empty list, so that a search doesn't report "No results
  // found" while items are still loading.
  if (isLoading) return <LibraryPanelSkeleton isCollapsed={isCollapsed} view={view} />;
  if (items.length === 0) {
    // An empty library without a search, or a collapsed panel, renders nothing. A search of blanks
    // only counts as no search.
    return isSearched && !isCollapsed && <p className="library-panel-nothing">{t('No results found')}</p>;
  }
  if (view === 'GRID') {
    return <CardGrid items={items} listBottomPadding={listBottomPadding} />;
  }
  // Row heights are fixed numbers: 44 for compact rows, 60 for the others, including the collapsed
  // panel, whose view is always `LIST`. Rows that are styled higher or lower must change these
  // numbers, too.
  return (
    <VirtualList
      className="library-panel-rows"
      items={items}
      itemHeight={view === 'COMPACT' ? 44 : 60}
      height="100%"
      paddingBottom={listBottomPadding}
      getKey={({ id }) => id}
      renderItem={item => (
        <Choice>
          {view === 'COMPACT' ? (
            <LibraryCompactItem item={item} />
          ) : (
            <LibraryItem item={item} collapsed={isCollapsed} />
          )}
        </Choice>
      )}
    />
  );
}

/**
 * Draws only the `shown` part of the items. `end` comes from the same hook and has to stay behind
 * the last card.
 */
function CardGrid({ items, listBottomPadding }: { items: PanelItem[]; listBottomPadding: number }) {
  const grid = useRef<HTMLDivElement>(null);
  const { shown, end } = useGrowingList(items, grid);
  return (
    <div ref={grid} className="library-panel-grid" style={{ paddingBottom: listBottomPadding }}>
      {shown.map(item => (
        <Choice key={item.id}>
          <MediaItemCard item={item} />
        </Choice>
      ))}
      {end}
    </div>
  );
}

/** In a drawer, a click on an item also closes the panel. */
function Choice({ children }: { children: ReactNode }) {
  const dispatch = useAppDispatch();
  const isInDrawer = useIsWindowUpTo('drawers');
  // The click arrives here by bubbling from the item, so an item that stops propagation keeps the
  // drawer open. Outside a drawer there is no handler at all.
  return (
    <div
      role="presentation"
      className="library-panel-choice"
      onClick={isInDrawer ? () => dispatch(uiActions.collapseLibrary()) : undefined}
    >
      {children}
    </div>
  );
}

/** The skeletons of each view. `lines` are the widths of the two lines of text. */
const SHAPES: Record<ViewMode, { count: number; cover?: number | string; lines: [string, string] }> = {
  LIST: { count: 6, cover: 48, lines: ['70%', '45%'] },
  COMPACT: { count: 7, lines: ['70%', '40%'] },
  GRID: { count: 6, cover: '100%', lines: ['80%', '50%'] },
};

function LibraryPanelSkeleton({ isCollapsed, view }: { isCollapsed: boolean; view: ViewMode }) {
  // `LIST`, for example, gives six rows with a cover of 48 and lines of 70% and 45%. `COMPACT` has
  // no cover, so that skeleton is left out. Collapsed, only the count matters, and each entry
  // becomes one square of 52.
  const { count, cover, lines } = SHAPES[view];
  const look = isCollapsed ? 'is-collapsed' : `is-${view.toLowerCase()}`;
  return (
    <div className={`library-panel-skeleton ${look}`} aria-hidden>
      {Array.from({ length: count }, (_, key) => (
        <div key={key}>
          {isCollapsed ? (
            <Skeleton width={52} height={52} radius={6} />
          ) : (
            <>
              {cover && <Skeleton width={cover} className="library-panel-skeleton-cover" />}
              <span>
                <Skeleton width={lines[0]} height={10} />
                <Skeleton width={lines[1]} height={10} />
              </span>
            </>
          )}
        </div>
      ))}
    </div>
  );
}
