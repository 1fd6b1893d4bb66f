import { memo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useGridColumnCount } from '../kit/lists/gridSizing';
import { MediaItemList, type MediaItemListProps } from './MediaItemList';

type ExpandableItemListProps = Omit<MediaItemListProps, 'extra' | 'multipleRows' | 'view'> & {
  /** Adds a button to show all items if they don't fit into one row. */
  isExpandable?: boolean;
  /** Undefined: the list keeps this state itself. */
  expanded?: boolean;
  onExpand?: () => void;
  onCollapse?: () => void;
};

const PREVIEW_COUNT = 12;

/** One row of cards that the user can expand. With `moreUrl`, it links to the page with all items instead. */
export const ExpandableItemList = memo(function ExpandableItemList({
  isExpandable = false,
  expanded,
  onExpand,
  onCollapse,
  showCountBadge,
  ...list
}: ExpandableItemListProps) {
  const { t } = useTranslation('artist');
  const { items, moreUrl, horizontalScroll } = list;
  const box = useRef<HTMLDivElement>(null);
  const isMeasured = isExpandable && !moreUrl && !horizontalScroll;
  const columns = useGridColumnCount(box, isMeasured);
  const [wasOpened, setWasOpened] = useState(false);
  const isExpanded = expanded ?? wasOpened;

  if (horizontalScroll && !moreUrl) return <MediaItemList showCountBadge={showCountBadge} {...list} />;
  const preview = items.slice(0, PREVIEW_COUNT);
  if (moreUrl) return <MediaItemList showCountBadge={showCountBadge} {...list} items={preview} />;

  const toggle = () => {
    setWasOpened(!isExpanded);
    if (isExpanded) onCollapse?.();
    else onExpand?.();
  };
  const shown = Math.min(columns ?? 0, PREVIEW_COUNT);
  const hasToggle = isExpandable && (isExpanded || items.length > shown);
  return (
    <div ref={box}>
      <MediaItemList
        {...list}
        items={isExpanded ? items : preview}
        multipleRows={isExpanded}
        showCountBadge={showCountBadge && isExpandable}
        totalCount={items.length}
        extra={
          hasToggle && (
            <button type="button" className="showMore" aria-expanded={isExpanded} onClick={toggle}>
              {isExpanded ? t('Show less') : t('Show more')}
            </button>
          )
        }
      />
    </div>
  );
});
