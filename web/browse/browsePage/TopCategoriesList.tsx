/*
 * Builds a grid of recommended categories from the user's business type, genres and moods, and
 * reports the shown ones to the parent. The category hooks supply the cards, which are merged into
 * one ordered list. The measured width gives the number of columns, and that number decides how
 * many cards are kept. So a resize can change both the layout and the reported list.
 */
import {
  memo,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  type CSSProperties,
  type RefObject,
} from 'react';
import { useTranslation } from 'react-i18next';
import { Link } from 'react-router';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { getAvailableGridWidth, watchGridSize } from '../../kit/lists/gridSizing';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { useIsMobile } from '../../kit/screen/windowWidth';
import type { BrowseItem } from '../../media/browseCards';
import { CardGridSection } from '../../media/CardGridSection';
import { interleave, recommendedItemCount } from '../categories/categoryRules';
import { useBusinessTypeSplit, useGenreSplit, useMoodSplit } from '../categories/useCategories';
import { darkenForSmallText, usePictureColor } from '../pictureColor';
import './TopCategoriesList.css';

export type RecommendedItem = BrowseItem & { category: 'business' | 'genres' | 'moods' };

const LABELS = { business: 'Business type', genres: 'Genre', moods: 'Mood' } as const;

/**
 * Tags the items with their category, which the merged list needs for labels, for keys and to
 * recognise the hero card.
 */
const inCategory = (category: RecommendedItem['category'], items: readonly BrowseItem[]): RecommendedItem[] =>
  items.map(item => ({ ...item, category }));

type TopCategoriesListProps = { onDisplayedChange: (items: readonly RecommendedItem[]) => void };

/** Two rows of recommended categories. The user's business type is the first and largest card. */
export const TopCategoriesList = memo(function TopCategoriesList({
  onDisplayedChange,
}: TopCategoriesListProps) {
  const { t } = useTranslation('search');
  const genres = useGenreSplit().cards;
  const moods = useMoodSplit().cards.suggested;
  const own = useBusinessTypeSplit().cards.suggested;
  const grid = useRef<HTMLDivElement>(null);

  const heroes = useMemo(() => inCategory('business', own), [own]);
  // Suggested genres and moods are mixed first. The genres under `discover` follow at the end, so
  // they fill places that the suggestions leave free.
  const mix = useMemo(
    () => [
      ...interleave(inCategory('genres', genres.suggested), inCategory('moods', moods)),
      ...inCategory('genres', genres.discover),
    ],
    [genres, moods],
  );
  const hasGrid = heroes.length + mix.length > 0;
  const columns = useRecommendedColumnCount(grid, hasGrid);
  // Only the mix is cut to the available places; the hero cards are kept, and the count is told
  // whether there are some.
  const shown = useMemo(
    () => [...heroes, ...mix.slice(0, recommendedItemCount(columns, heroes.length > 0))],
    [heroes, mix, columns],
  );
  // Runs even when the grid is empty, because it stands before the early return, so the parent
  // also hears of an empty list. The callback should keep its identity between renders, or it is
  // called again with the same items.
  useEffect(() => onDisplayedChange(shown), [shown, onDisplayedChange]);

  if (!hasGrid) return null;
  const style: CSSProperties = { gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))` };
  return (
    <CardGridSection
      gridRef={grid}
      title={t('Recommended for you')}
      className="recommended-grid"
      style={style}
    >
      {shown.map(item => (
        <RecommendedCard
          key={`${item.category} ${item.id}`}
          item={item}
          hero={item.category === 'business'}
        />
      ))}
    </CardGridSection>
  );
});

const RecommendedCard = memo(function RecommendedCard({
  item,
  hero,
}: {
  item: RecommendedItem;
  hero: boolean;
}) {
  const { t } = useTranslation('search');
  // Uses the same fallback picture as the image below, so the background fits what the card shows.
  const color = usePictureColor(item.image || DEFAULT_COVER_IMAGE);
  return (
    <Link
      to={item.link}
      className={`recommended-card ${hero ? 'is-hero' : ''}`}
      style={{ background: darkenForSmallText(color) }}
    >
      <span className="recommended-card-texts">
        <small>{t(LABELS[item.category])}</small>
        <span title={item.name}>{item.name}</span>
      </span>
      <LazyImage src={item.image} defaultSrc={DEFAULT_COVER_IMAGE} alt="" />
    </Link>
  );
});

const MIN_WIDTH = 220;
const GAP = 12;
const PHONE_COLUMNS = 2;
const INITIAL_COLUMNS = 4;

/** Counts the columns as if the right panel were closed, so that the cards stay in place when it opens. */
function useRecommendedColumnCount(grid: RefObject<HTMLElement | null>, hasGrid: boolean): number {
  const isMobile = useIsMobile();
  const [count, setCount] = useState(INITIAL_COLUMNS);
  // A layout effect measures before the browser paints, so the initial four columns don't flash up
  // first. `hasGrid` is a dependency because filling a ref doesn't cause a render: the effect has
  // to run again when the grid appears.
  useLayoutEffect(() => {
    const element = grid.current;
    if (!hasGrid || !element) return undefined;
    const measure = () => {
      const width = element.clientWidth;
      // A hidden grid has no width. Keeping the last count avoids a jump to one column.
      if (width === 0) return;
      const available = getAvailableGridWidth(element, width);
      // Each column needs its width and a gap, except that the last has no gap, hence the added
      // one. With 916 pixels available, 928 / 232 gives 4 columns; with 915 it gives 3.
      setCount(Math.max(1, Math.floor((available + GAP) / (MIN_WIDTH + GAP))));
    };
    measure();
    return watchGridSize(element, measure);
  }, [grid, hasGrid]);
  // Phones have a fixed number of columns, whatever was measured.
  return isMobile ? PHONE_COLUMNS : count;
}
