/*
 * Renders a placeholder row of the given height, hidden from assistive technology: one text bar,
 * and in the `LIST` view also a square and a second bar.
 */
import { Skeleton } from '../../../kit/waiting/Skeleton';
import type { TableView } from './songsTableTypes';

const TITLE_WIDTHS = [42, 30, 36, 26, 40, 33];
const ARTIST_WIDTHS = [22, 18, 26, 15, 20, 24];

/**
 * Cycles through the widths so that neighbouring rows differ: index 7 gives 7 % 6 = 1, a title of
 * 30%.
 */
const percentAt = (widths: number[], index: number) => `${widths[index % widths.length]}%`;

type TrackRowSkeletonProps = { index: number; view?: TableView; height: number };

export const TrackRowSkeleton = ({ index, view, height }: TrackRowSkeletonProps) => (
  <div className="track-row-skeleton" style={{ height }} aria-hidden>
    {view === 'LIST' && <Skeleton width={44} height={44} radius="6px" />}
    <div className="track-row-skeleton-text">
      <Skeleton width={percentAt(TITLE_WIDTHS, index)} height={14} />
      {view === 'LIST' && <Skeleton width={percentAt(ARTIST_WIDTHS, index)} height={12} />}
    </div>
  </div>
);
