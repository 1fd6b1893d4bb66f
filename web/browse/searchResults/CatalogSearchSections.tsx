/*
 * Renders the catalogue part of the search results: genres, moods and business types as square
 * cards, schedules as a media list. The parent passes the catalogue and picks the kinds, whose
 * order is also the order on the page. Each section cuts its own list to a preview unless
 * everything is wanted, and disappears if its list is empty.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { BrowseItem } from '../../media/browseCards';
import { GridItemList } from '../../media/GridItemList';
import { MediaItemList } from '../../media/MediaItemList';
import { getCatalogItemRoute, type CatalogCategory, type CatalogSchedule } from '../catalogue';
import { useOpenFoundCard } from '../foundItems';
import type { SearchCatalog } from '../searchCatalog';

export type CatalogKind = 'genres' | 'moods' | 'businessTypes' | 'schedules';

const ALL_KINDS: readonly CatalogKind[] = ['genres', 'moods', 'businessTypes', 'schedules'];
const PREVIEW_COUNT = 10;

type CatalogSearchSectionsProps = {
  catalog: SearchCatalog;
  kinds?: readonly CatalogKind[];
  showAll?: boolean;
};

export function CatalogSearchSections({
  catalog,
  kinds = ALL_KINDS,
  showAll = false,
}: CatalogSearchSectionsProps) {
  const { t } = useTranslation('titles');
  // Schedules have no title here, because their section translates its own from another namespace.
  const titles = { genres: t('genres'), moods: t('moods'), businessTypes: t('business_type') };
  return kinds.map(kind =>
    kind === 'schedules' ? (
      <SchedulesSearchSection key={kind} schedules={catalog.schedules} showAll={showAll} />
    ) : (
      <CatalogCardSection key={kind} title={titles[kind]} items={catalog[kind]} showAll={showAll} />
    ),
  );
}

type CatalogCardSectionProps = { title: string; items: readonly CatalogCategory[]; showAll: boolean };

function CatalogCardSection({ title, items, showAll }: CatalogCardSectionProps) {
  // `slice(0, undefined)` keeps the whole list: of 14 genres the preview shows 10, and `showAll`
  // shows 14.
  const cards = useMemo(
    () =>
      items.slice(0, showAll ? undefined : PREVIEW_COUNT).map((item): BrowseItem => {
        const link = getCatalogItemRoute(item);
        return { id: item.id, name: item.name, image: item.coverImage, link };
      }),
    [items, showAll],
  );
  // For an empty list this is `false`, which React renders as nothing.
  return cards.length > 0 && <GridItemList multipleRows cardType="square" title={title} items={cards} />;
}

function SchedulesSearchSection({ schedules, showAll }: { schedules: CatalogSchedule[]; showAll: boolean }) {
  const { t } = useTranslation('artist');
  // Has to stay above the early return, since React needs the same hooks on every render.
  const open = useOpenFoundCard();
  if (schedules.length === 0) return null;
  return (
    <MediaItemList
      multipleRows
      title={t('Schedules')}
      items={schedules.slice(0, showAll ? undefined : PREVIEW_COUNT)}
      onItemClick={open}
    />
  );
}
