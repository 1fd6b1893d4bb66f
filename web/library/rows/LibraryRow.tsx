import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { matches } from '../../core/comparable';
import type { LibraryItem } from '../../core/library/libraryTypes';
import { ANCHOR_CLASSES } from '../../core/pages/anchors';
import { useAppSelector } from '../../core/store/hooks';
import { LoadError } from '../../kit/pageParts/EmptyState';
import { HorizontalScroller } from '../../kit/lists/HorizontalScroller';
import { ExpandableItemList } from '../../media/ExpandableItemList';
import { gridCardSkeletons } from '../../media/GridCardSkeletons';
import { getCreatorName, type MediaItem } from '../../media/mediaItem';
import './LibraryRow.css';

export type LibraryRowProps = {
  /** The row is on the library page: the search there filters it. */
  isLibrary?: boolean;
};

/** Returns a function that filters items by the search on the library page. Elsewhere it returns all items. */
export function useLibrarySearch(isLibrary: boolean) {
  const search = useAppSelector(({ yourLibrary }) => (isLibrary ? yourLibrary.pageSearch : ''));
  return useCallback(
    <T extends LibraryItem>(items: readonly T[]) =>
      items.filter(({ name, description }) => matches(search, name, description)),
    [search],
  );
}

/** Returns a function for the second line of a card: the item's description, or else its creator. */
export function useCreatorDescription() {
  const { t } = useTranslation('home');
  return useCallback(
    (item: MediaItem) => {
      if (item.type === 'TRACK') return '';
      const creator = getCreatorName(item);
      return item.description || (creator && `${t('by')} ${creator}`);
    },
    [t],
  );
}

type Titles = { title: string; titleEyebrow?: string };

type RowProps = Titles & {
  items: readonly MediaItem[];
  getDescription?: (item: MediaItem) => string;
  /** Shows the number of items to brand admins. */
  isCounted?: boolean;
};

const NO_ITEMS: MediaItem[] = [];

export function LibraryRow({ isCounted = true, ...row }: RowProps) {
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  return (
    <ExpandableItemList
      horizontalScroll
      disableHideTitle
      showCountBadge={isCounted && isBrandAdmin}
      {...row}
    />
  );
}

export const WaitingRow = (titles: Titles) => (
  <ExpandableItemList horizontalScroll displaySkeletons items={NO_ITEMS} {...titles} />
);

/** Takes the place of a row that failed to load. */
export function FailedRow({ onRetry, ...titles }: Titles & { onRetry: () => void }) {
  const error = (
    <div className="failed-row" role="alert">
      <div className="failed-row-size" inert>
        <HorizontalScroller className={ANCHOR_CLASSES.playlistGrid} hideFade>
          {gridCardSkeletons(1)}
        </HorizontalScroller>
      </div>
      <LoadError onRetry={onRetry} />
    </div>
  );
  return <ExpandableItemList horizontalScroll items={NO_ITEMS} emptyState={error} {...titles} />;
}
