/*
 * Shows genres, moods and business types as grids of cards. A row gets its cards and load status
 * from its hook in `useCategories`, offers a retry if loading failed, and passes a waiting status
 * on to the grid as `loading`. With `showAll`, the suggested categories and the others go to two
 * separate lists. Without it, they are joined into one short grid that links to the matching
 * section of the browse page.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { fetchMoods } from '../../core/browse/browseOperations';
import type { BrowseSection } from '../../core/browse/browseTypes';
import { fetchBusinessTypes, fetchGenresTypes } from '../../core/enums/enumsOperations';
import { useAppDispatch } from '../../core/store/hooks';
import type { BrowseItem, MoreTileCategory } from '../../media/browseCards';
import { GridItemList } from '../../media/GridItemList';
import { FailedRow } from '../../library/rows/LibraryRow';
import { browsePath } from '../searchAddress';
import { useBusinessTypeSplit, useGenreSplit, useMoodSplit } from './useCategories';

type CategoryRowProps = {
  /** Shows all categories in two lists: those that are suggested to the user, and all others. */
  showAll?: boolean;
  /** Categories that the page already shows further up. */
  excludeIds?: readonly string[];
};

/**
 * Default for `excludeIds`, so the filter in `ShortGrid` needs no check for undefined.
 */
const NO_IDS: readonly string[] = [];

export const GenresRow = memo(function GenresRow({ showAll, excludeIds }: CategoryRowProps) {
  const { t } = useTranslation('titles');
  const { cards, status } = useGenreSplit();
  const dispatch = useAppDispatch();
  if (status === 'failed') {
    return <FailedRow title={t('genres')} onRetry={() => dispatch(fetchGenresTypes())} />;
  }
  const loading = status === 'waiting';
  if (showAll) return <SuggestedDiscoverLists {...cards} loading={loading} />;
  // Genres to discover come before the suggested ones here, the reverse of the row of business
  // types. The order matters because a short grid shows the front of the joined list.
  return (
    <ShortGrid
      title={t('genres')}
      items={[cards.discover, cards.suggested]}
      excludeIds={excludeIds}
      loading={loading}
      section="GENRES"
      moreTile="genres"
    />
  );
});

export const MoodsRow = memo(function MoodsRow({ showAll }: Pick<CategoryRowProps, 'showAll'>) {
  const { t } = useTranslation('titles');
  const { cards, status } = useMoodSplit();
  const dispatch = useAppDispatch();
  // With this status the row disappears together with its title. The other two rows have no such
  // case.
  if (status === 'empty') return null;
  if (status === 'failed') {
    return <FailedRow title={t('moods')} onRetry={() => dispatch(fetchMoods({ force: true }))} />;
  }
  const loading = status === 'waiting';
  if (showAll) return <SuggestedDiscoverLists {...cards} loading={loading} />;
  // `cards.all` keeps the order of the store, so the tempo that the user likes has no effect on
  // the short row. It only matters with `showAll`.
  return (
    <ShortGrid
      title={t('moods')}
      items={[cards.all]}
      loading={loading}
      section="MOODS"
      moreTile="moods"
      rows={1}
    />
  );
});

export const BusinessTypesRow = memo(function BusinessTypesRow({ showAll, excludeIds }: CategoryRowProps) {
  const { t } = useTranslation(['titles', 'search']);
  const { cards, status } = useBusinessTypeSplit();
  const dispatch = useAppDispatch();
  if (status === 'failed') {
    return <FailedRow title={t('business_type')} onRetry={() => dispatch(fetchBusinessTypes())} />;
  }
  const loading = status === 'waiting';
  if (showAll) {
    // Without `ns`, texts come from `titles`, the first namespace in the list, so this one has to
    // name `search`.
    const suggestedTitle = t('Your business type', { ns: 'search' });
    return <SuggestedDiscoverLists {...cards} loading={loading} suggestedTitle={suggestedTitle} />;
  }
  // The user's own business type comes first, then the others.
  return (
    <ShortGrid
      title={t('business_type')}
      items={[cards.suggested, cards.discover]}
      excludeIds={excludeIds}
      loading={loading}
      section="BUSINESS"
      moreTile="business"
    />
  );
});

type ShortGridProps = {
  title: string;
  items: readonly (readonly BrowseItem[])[];
  excludeIds?: readonly string[];
  loading: boolean;
  section: BrowseSection;
  moreTile: MoreTileCategory;
  rows?: number;
};

/** The first categories of a kind. The last tile links to all of them. */
function ShortGrid({ items, excludeIds = NO_IDS, section, ...grid }: ShortGridProps) {
  // The lists are joined in the order in which the row passes them, and excluded cards are dropped
  // afterwards. Ids are compared exactly, including upper and lower case.
  const { t } = useTranslation('search');
  return (
    <GridItemList
      {...grid}
      cardType="rect"
      titleEyebrow={t('Explore')}
      moreUrl={browsePath(section)}
      items={items.flat().filter(({ id }) => !excludeIds.includes(id))}
    />
  );
}

type SuggestedDiscoverListsProps = {
  suggested: readonly BrowseItem[];
  discover: readonly BrowseItem[];
  loading: boolean;
  suggestedTitle?: string;
};

function SuggestedDiscoverLists({
  suggested,
  discover,
  loading,
  suggestedTitle,
}: SuggestedDiscoverListsProps) {
  const { t } = useTranslation('search');
  // `as const` keeps the type of `cardType` at the literal 'rect'. Otherwise it would widen to
  // `string`.
  const grid = { multipleRows: true, cardType: 'rect', loading } as const;
  // Without suggestions, a single list under a neutral title replaces the two. This is also the
  // branch that shows the loading state before any category has arrived, as both lists are empty
  // then.
  if (suggested.length === 0) return <GridItemList {...grid} title={t('Browse all')} items={discover} />;
  // The second list is left out when nothing remains for it, for example if the user likes every
  // genre.
  return (
    <>
      <GridItemList {...grid} title={suggestedTitle ?? t('Suggested for you')} items={suggested} />
      {discover.length > 0 && <GridItemList {...grid} title={t('Discover something new')} items={discover} />}
    </>
  );
}
