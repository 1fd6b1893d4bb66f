/*
 * Lays out browse tiles in a grid that shows as many as fit into a given number of rows. The grid
 * element is measured, the measurements go into `planBrowseGrid`, and the plan decides the
 * columns, the number of tiles and whether a last tile links to the rest. Lists that show
 * everything ignore the plan, except for its number of loading placeholders.
 */
import {
  memo,
  useLayoutEffect,
  useRef,
  useState,
  type ComponentType,
  type CSSProperties,
  type RefObject,
} from 'react';
import { useTranslation } from 'react-i18next';
import { getAvailableGridWidth, watchGridSize } from '../kit/lists/gridSizing';
import {
  BrowseCard,
  BrowseCardSkeleton,
  BrowseMoreTile,
  BrowseRectCard,
  BrowseRectCardSkeleton,
  BrowseSquareCard,
  BrowseSquareCardSkeleton,
  type BrowseItem,
  type MoreTileCategory,
} from './browseCards';
import { planBrowseGrid } from './browseGrid';
import { CardGridSection } from './CardGridSection';
import type { MediaSectionProps } from './MediaSection';
import './GridItemList.css';

type CardType = 'default' | 'square' | 'rect';

type GridItemListProps = MediaSectionProps & {
  items: readonly BrowseItem[];
  cardType?: CardType;
  rows?: number;
  /** Shows all tiles, in as many rows as they need. */
  multipleRows?: boolean;
  /** Shows all tiles in one row that scrolls. */
  horizontalScroll?: boolean;
  loading?: boolean;
  /** Category of the last tile, which links to all items if they don't fit. Needs `moreUrl`. */
  moreTile?: MoreTileCategory;
};

type Look = { className: string; Card: ComponentType<{ item: BrowseItem }>; Placeholder: ComponentType };

/**
 * Typed as a `Record`, so a new card type doesn't compile until it has an entry here.
 */
const LOOKS: Record<CardType, Look> = {
  default: { className: '', Card: BrowseCard, Placeholder: BrowseCardSkeleton },
  square: { className: 'square-cards', Card: BrowseSquareCard, Placeholder: BrowseSquareCardSkeleton },
  rect: { className: 'rect-cards', Card: BrowseRectCard, Placeholder: BrowseRectCardSkeleton },
};

/** Genres, moods or business types as tiles that link to their pages. */
export const GridItemList = memo(function GridItemList({
  items,
  cardType = 'default',
  rows = 2,
  multipleRows = false,
  horizontalScroll = false,
  loading = false,
  moreUrl,
  moreTile,
  ...header
}: GridItemListProps) {
  const { t } = useTranslation('search');
  const grid = useRef<HTMLDivElement>(null);
  const size = useGridSize(grid);
  const { className, Card, Placeholder } = LOOKS[cardType];

  const showsAll = multipleRows || horizontalScroll;
  const canHaveMoreTile = Boolean(moreTile && moreUrl);
  const plan = planBrowseGrid({ count: items.length, rows, canHaveMoreTile, ...size });
  // `slice` below cuts the list at this number. With 20 items and 11 shown, the last tile counts
  // the other 9 and previews the images of the first 4 of them.
  const shown = showsAll ? items.length : plan.shown;
  const hasMoreTile = !showsAll && plan.hasMoreTile;
  // The header's link is left out when it would lead to nothing new: in multiple rows, or when a
  // last tile was asked for and all items fit. A scrolling row has no last tile, so it keeps the
  // link.
  const isLinkNeeded = !multipleRows && (!moreTile || horizontalScroll || shown < items.length);
  const columns: CSSProperties & Record<`--${string}`, string | number> = {
    '--browse-columns': plan.columns,
    '--browse-min-col': '0px',
  };
  return (
    <CardGridSection
      {...header}
      moreUrl={isLinkNeeded ? moreUrl : undefined}
      gridRef={grid}
      horizontalScroll={horizontalScroll}
      multipleRows={multipleRows}
      className={`browse-grid ${multipleRows ? 'multiple-rows' : ''} ${className}`}
      style={showsAll ? undefined : columns}
    >
      {loading && items.length === 0
        ? Array.from({ length: plan.places }, (_, key) => <Placeholder key={key} />)
        : items.slice(0, shown).map(item => <Card key={item.id} item={item} />)}
      {hasMoreTile && moreUrl && (
        <BrowseMoreTile
          link={moreUrl}
          label={t('More count', { count: items.length - shown })}
          category={moreTile}
          previews={items.slice(shown, shown + 4).map(({ image }) => image)}
        />
      )}
    </CardGridSection>
  );
});

/**
 * Measures the grid before the browser paints and again whenever `watchGridSize` calls back. The
 * window's width is only a first guess for the render before the element exists.
 */
function useGridSize(grid: RefObject<HTMLElement | null>) {
  const [size, setSize] = useState({ width: innerWidth, available: innerWidth, least: 200 });
  useLayoutEffect(() => {
    const element = grid.current;
    if (!element) return;
    const measure = () => {
      const width = element.clientWidth;
      // A missing property parses to `NaN`, which falls back to 200 like the initial state.
      const least = parseFloat(getComputedStyle(element).getPropertyValue('--min-column-width')) || 200;
      // An element that isn't laid out has a width of 0; the last usable size is kept then,
      // instead of planning a grid without room.
      if (width > 0) setSize({ width, available: getAvailableGridWidth(element, width), least });
    };
    measure();
    // The returned function is the effect's cleanup, which ends the watching when the list
    // unmounts.
    return watchGridSize(element, measure);
  }, [grid]);
  return size;
}
