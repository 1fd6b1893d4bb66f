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
  /** Follows the search text of the library page. */
  isLibrary?: boolean;
};

/** On the library page, the items that its search text leaves; elsewhere all. */
export function useLibrarySearch(isLibrary: boolean) {
  const search = useAppSelector(({ yourLibrary }) => (isLibrary ? yourLibrary.pageSearch : ''));
  return useCallback(
    <T extends LibraryItem>(items: readonly T[]) =>
      items.filter(({ name, description }) => matches(search, name, description)),
    [search],
  );
}

/** The second line of cards whose kind the row's title has told already. */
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
  /** Brand admins see how many there are. */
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

/** Keeps the place of a row that did not load. */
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
