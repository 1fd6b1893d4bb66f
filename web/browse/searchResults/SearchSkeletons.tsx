/*
 * Draws placeholders for the search pages, using the same lists, sections and table rows as the
 * real content so that little moves when it arrives. The overview's placeholder combines the
 * smaller ones in the order of the real page: top result, songs, then rows of cards.
 */
import { useTranslation } from 'react-i18next';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { MediaItemList } from '../../media/MediaItemList';
import { MediaSection } from '../../media/MediaSection';
import { SongsTableRows } from '../../library/tracks/table/SongsTableRows';

export function SearchSongsSkeleton({ rows = 8 }: { rows?: number }) {
  const { t } = useTranslation('search');
  return (
    <MediaSection title={t('Songs')}>
      <SongsTableRows view="LIST" loading skeletonCount={rows} />
    </MediaSection>
  );
}

/**
 * One shared array, so the lists get the same `items` on each render; `never[]` fits whatever item
 * type they expect.
 */
const NOTHING: never[] = [];

export const SearchCardsSkeleton = () => <MediaItemList multipleRows displaySkeletons items={NOTHING} />;

const RowSkeleton = () => (
  <MediaItemList
    horizontalScroll
    displaySkeletons
    items={NOTHING}
    title={<Skeleton width={140} height={16} />}
  />
);

/**
 * Two rows, as the overview has one for playlists and one for stations.
 */
export const SearchRowsSkeleton = () => (
  <>
    <RowSkeleton />
    <RowSkeleton />
  </>
);

export function SearchOverviewSkeleton() {
  const { t } = useTranslation('search');
  // `inert` keeps clicks and keyboard focus out of the placeholder.
  return (
    <div className="search-overview" inert>
      <div className="search-overview-head">
        <MediaSection title={t('Top Result')}>
          <div className="top-result">
            <Skeleton className="top-result-cover" />
            <Skeleton width="70%" height={26} style={{ marginTop: 12 }} />
            <Skeleton width="40%" height={16} style={{ marginTop: 8 }} />
          </div>
        </MediaSection>
        <SearchSongsSkeleton rows={3} />
      </div>
      <SearchRowsSkeleton />
    </div>
  );
}
