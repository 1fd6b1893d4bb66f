import { useWindowSize } from '../kit/screen/useWindowSize';
import { Skeleton } from '../kit/waiting/Skeleton';
import './GridCardSkeletons.css';

const GridCardSkeleton = () => (
  <div className="grid-card-skeleton" aria-hidden>
    <Skeleton />
    <Skeleton width="70%" />
    <Skeleton width="95%" />
    <Skeleton width="60%" />
  </div>
);

/**
 * Returns a plain array, so that lists can put the skeletons beside their cards without a wrapper.
 */
export const gridCardSkeletons = (count: number) =>
  Array.from({ length: count }, (_, key) => <GridCardSkeleton key={`skeleton-${key}`} />);

export const GridCardSkeletons = ({ count }: { count: number }) => gridCardSkeletons(count);

/** Returns how many skeletons roughly fill the space of a list. */
export function useSkeletonCount(multipleRows = false) {
  const { width } = useWindowSize();
  // Between 2 and 12: a width of 1000 gives 4, or 8 for multiple rows.
  const columns = Math.min(12, Math.max(2, Math.floor(width / 240)));
  return multipleRows ? 2 * columns : columns;
}
