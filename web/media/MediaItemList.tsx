/*
 * Shows a list of media under a section header, either as cards or as rows. `MediaItemList` drops
 * empty entries, works out how many skeletons are needed and picks the layout; the options it
 * doesn't use itself go on to `CardList` or `RowList`. Cards come in three layouts: a single row
 * cut to the window, a row that scrolls, or a grid of multiple rows. The item array and the track
 * array taken from it are memoized, because the memoized cards compare them by identity.
 */
import { memo, useMemo, useRef, type ReactNode } from 'react';
import type { ViewMode } from '../core/listTypes';
import { useGridColumnCount } from '../kit/lists/gridSizing';
import { HorizontalScroller } from '../kit/lists/HorizontalScroller';
import { InfoTip } from '../kit/hints/InfoTip';
import { Skeleton } from '../kit/waiting/Skeleton';
import { CountBadge } from './CountBadge';
import { gridCardSkeletons, useSkeletonCount } from './GridCardSkeletons';
import type { MediaItem } from './mediaItem';
import { findTracks, type CardOptions } from './MediaItemCard';
import { MediaListItem, type ItemHandlers } from './MediaListItem';
import { MediaCompactRow, MediaListRow } from './MediaRow';
import { MediaSection, type MediaSectionProps } from './MediaSection';
import './MediaItemList.css';

type ListOptions = CardOptions &
  ItemHandlers & {
    isItemDisabled?: (item: MediaItem) => boolean;
    className?: string;
  };

type CardListOptions = ListOptions & {
  /** Shows all cards in one row that scrolls, instead of only those that fit. */
  horizontalScroll?: boolean;
  /**
   * Used only with `horizontalScroll`, as is `loadingMore`.
   */
  onReachEnd?: () => void;
  loadingMore?: boolean;
  multipleRows?: boolean;
  /** Shown before the first card. */
  leading?: ReactNode;
  /** Shows titles even if all covers have the name printed on them. */
  disableHideTitle?: boolean;
};

export type MediaItemListProps = MediaSectionProps &
  CardListOptions & {
    /**
     * Empty entries are dropped before anything is counted or rendered. Each pair of type and id
     * may occur once, since it is the React key.
     */
    items: readonly (MediaItem | null | undefined)[];
    view?: ViewMode;
    /** Text of the info tooltip beside the title. */
    tooltip?: string;
    /**
     * The badge and the tooltip are rendered inside the section's title, so without a `title`
     * neither appears.
     */
    showCountBadge?: boolean;
    countBadgeSize?: 'default' | 'compact' | 'section';
    countBadgeText?: string;
    /** Number for the badge, if there are more items than in `items`. */
    totalCount?: number;
    loading?: boolean;
    displaySkeletons?: boolean;
    skeletonCount?: number;
    /** Replaces an empty list. */
    emptyState?: ReactNode;
  };

/** A titled list of media, as cards or rows. */
export const MediaItemList = memo(function MediaItemList({
  items: given,
  view = 'GRID',
  tooltip,
  showCountBadge,
  countBadgeSize = 'compact',
  countBadgeText,
  totalCount,
  loading,
  displaySkeletons,
  skeletonCount,
  emptyState,
  title,
  titleEyebrow,
  titleStyle,
  moreUrl,
  subtitle,
  extra,
  chips,
  ...options
}: MediaItemListProps) {
  // Must keep its identity while `given` does: a new array on each render would also renew
  // `trackSongs`, and with it every card.
  const items = useMemo(() => given.filter(item => item != null), [given]);
  const defaultSkeletonCount = useSkeletonCount(options.multipleRows);
  // Reloading a list that already has items keeps them on screen; only an empty list counts as
  // waiting. This also holds back `emptyState` until loading is over.
  const isWaiting = (loading || displaySkeletons) && items.length === 0;
  // A `skeletonCount` of 0 is respected and shows none; only a missing one falls back to the
  // estimate.
  const skeletons = isWaiting ? (skeletonCount ?? defaultSkeletonCount) : 0;
  // `RowList` gets the same options but reads only those that rows support, so `leading` or
  // `horizontalScroll` have no effect there.
  const content =
    view === 'GRID' ? (
      <CardList items={items} skeletons={skeletons} {...options} />
    ) : (
      <RowList items={items} skeletons={skeletons} isCompact={view === 'COMPACT'} {...options} />
    );
  const marks = (
    <>
      {tooltip && <InfoTip text={tooltip} />}
      {showCountBadge && (
        <CountBadge size={countBadgeSize} count={totalCount ?? items.length} text={countBadgeText} />
      )}
    </>
  );
  return (
    <MediaSection
      {...{ title, titleEyebrow, titleStyle, moreUrl, subtitle, extra, chips }}
      titleMarks={marks}
    >
      {emptyState && items.length === 0 && !isWaiting ? emptyState : content}
    </MediaSection>
  );
});

/** More cards than any window has columns for. */
const MAX_CARDS_IN_ROW = 24;

/** If `hasCustomCover` is false, the item's name is printed on its cover. */
const areNamesOnCovers = (items: readonly MediaItem[]) =>
  items.length > 0 && items.every(item => 'hasCustomCover' in item && !item.hasCustomCover);

type ContentProps = { items: MediaItem[]; skeletons: number };

/**
 * The default of `hideTitle` reads `disableHideTitle` and `items`, so it has to come after them in
 * the parameters. It hides the titles only if every cover has the name on it: a single item with
 * its own cover brings them back for all. A `hideTitle` from the caller wins over both.
 */
function CardList({
  items,
  skeletons,
  horizontalScroll = false,
  onReachEnd,
  loadingMore,
  multipleRows = false,
  leading,
  disableHideTitle = false,
  isItemDisabled,
  className = '',
  hideTitle = !disableHideTitle && areNamesOnCovers(items),
  ...card
}: ContentProps & CardListOptions) {
  const box = useRef<HTMLDivElement>(null);
  const isOneRow = !horizontalScroll && !multipleRows;
  const columns = useGridColumnCount(box, isOneRow);
  // `leading` takes up one column: with 6 columns, 5 cards are in view and those from index 5 on
  // become inert. Until the columns are measured, and in the other layouts, no card is hidden.
  const inView = isOneRow && columns !== null ? columns - (leading ? 1 : 0) : Infinity;
  // Taken from all items, not just the rendered ones, so the queue can go past the cards in the
  // row.
  const trackSongs = useMemo(() => findTracks(items), [items]);

  // A single row renders up to 24 cards and marks the ones that don't fit, so a resize only flips
  // `isHidden` instead of adding or removing cards.
  const cards = items
    .slice(0, isOneRow ? MAX_CARDS_IN_ROW : undefined)
    .map((item, index) => (
      <MediaListItem
        key={`${item.type} ${item.id}`}
        item={item}
        trackSongs={trackSongs}
        isDisabled={isItemDisabled?.(item)}
        isHidden={index >= inView}
        hideTitle={hideTitle}
        {...card}
      />
    ));
  // While more items load, 3 skeletons follow the cards. On the first load there are no cards yet,
  // so the full number is used.
  if (horizontalScroll) {
    return (
      <HorizontalScroller
        className={`playlist-grid ${className}`}
        hideFade={skeletons > 0}
        onReachEnd={onReachEnd}
      >
        {leading}
        {cards}
        {gridCardSkeletons(loadingMore && items.length > 0 ? 3 : skeletons)}
      </HorizontalScroller>
    );
  }
  return (
    <div ref={box}>
      <div className={`playlist-grid ${isOneRow ? 'is-one-row' : ''} ${className}`}>
        {leading}
        {cards}
        {gridCardSkeletons(skeletons)}
      </div>
    </div>
  );
}

/**
 * Renders all items at once, with no cut to the width. Skeletons come after the rows and take the
 * shape of the chosen row, with extra lines unless it is compact.
 */
function RowList({
  items,
  skeletons,
  isCompact,
  isItemDisabled,
  className = '',
  zoneId,
  hideContextMenu,
  getDescription,
  onItemClick,
  onItemDelete,
  itemExtra,
}: ContentProps & ListOptions & { isCompact: boolean }) {
  const Row = isCompact ? MediaCompactRow : MediaListRow;
  return (
    <div className={`selectable-${isCompact ? 'compact' : 'list'}-container ${className}`}>
      {items.map(item => (
        <Row
          key={`${item.type} ${item.id}`}
          item={item}
          isDisabled={isItemDisabled?.(item)}
          {...{ zoneId, hideContextMenu, getDescription, onItemClick, onItemDelete, itemExtra }}
        />
      ))}
      {Array.from({ length: skeletons }, (_, key) => (
        <div key={key} className={`media-row-skeleton ${isCompact ? 'is-compact' : ''}`} aria-hidden>
          <Skeleton />
          {!isCompact && (
            <>
              <Skeleton width="40%" />
              <Skeleton width="25%" />
            </>
          )}
        </div>
      ))}
    </div>
  );
}
