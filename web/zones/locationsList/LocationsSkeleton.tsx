/*
 * Draws placeholders in the shape of the locations while they load, in one of two layouts: a
 * single location row with zone rows for the list, or a set of cards for the grid. How many shapes
 * appear depends on the user in the store, whose record can already hold zones and locations, so
 * that the page changes little in size when the content replaces them. Constants step in where the
 * record says nothing.
 */
import type { ReactNode } from 'react';
import { selectUser } from '../../core/auth/authSelectors';
import { useAppSelector } from '../../core/store/hooks';
import { Skeleton } from '../../kit/waiting/Skeleton';

/**
 * The grid draws from 9 to 20 cards: 3 known locations give 9, 12 give 12 and 300 give 20.
 */
const MIN_CARDS = 9;
const MAX_CARDS = 20;
/**
 * Applies only if the user or the zones are missing. An empty zones array counts as known and
 * gives 0 rows, because ?? replaces only null and undefined.
 */
const DEFAULT_ZONES = 2;

/** Shown while the locations are loading. */
export function LocationsSkeleton({ viewMode }: { viewMode: 'list' | 'grid' }) {
  const user = useAppSelector(selectUser);
  if (viewMode === 'list') {
    return (
      <div className="locations-list" aria-busy>
        <div className="location-row">
          <div className="location-row-head location-row-skeleton">
            <Skeleton width={220} height={20} />
            <Skeleton width={120} height={32} radius={16} />
          </div>
          {placeholders(user?.zones?.length ?? DEFAULT_ZONES, key => (
            <div key={key} className="zone-row">
              <Skeleton width={140} height={14} />
              <Skeleton width={180} height={56} />
              <Skeleton width={80} height={22} radius={11} />
              <Skeleton width={200} height={32} radius={6} />
            </div>
          ))}
        </div>
      </div>
    );
  }
  // The user type doesn't guarantee a locations array, hence both checks. A count of 0 is raised
  // to MIN_CARDS below.
  const known = user && 'locations' in user && Array.isArray(user.locations) ? user.locations.length : 0;
  return (
    <div className="locations-grid" aria-busy>
      {placeholders(Math.min(MAX_CARDS, Math.max(MIN_CARDS, known)), key => (
        <div key={key} className="location-card location-card-skeleton">
          <header>
            <Skeleton width={32} height={32} radius="50%" />
            <Skeleton width={160} height={16} />
            <Skeleton width={70} height={22} radius={11} />
            <Skeleton width={20} height={20} />
          </header>
          <div className="location-card-contact">
            <Skeleton width={180} height={12} />
          </div>
          <div className="location-card-zones">
            <div className="zone-tile">
              <Skeleton width={68} height={68} radius={5} />
              <div className="zone-tile-main">
                <Skeleton width="45%" height={14} />
                <Skeleton width="70%" height={12} />
              </div>
            </div>
          </div>
          <footer>
            <Skeleton width={130} height={14} />
          </footer>
        </div>
      ))}
    </div>
  );
}

/**
 * Defined below the component, which is fine because it is first called during a render, after the
 * module has loaded. The index can be the key, since placeholders never change their order.
 */
const placeholders = (count: number, draw: (key: number) => ReactNode) =>
  Array.from({ length: count }, (_, key) => draw(key));
