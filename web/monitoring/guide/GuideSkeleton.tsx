/*
 * Placeholder for the guide while it loads, built with the same layout classes as the real page so
 * that the columns match.
 */
import { Skeleton } from '../../kit/waiting/Skeleton';

/**
 * The widths double as React keys, so they must differ from each other.
 */
const Rows = () => (
  <div className="guide-steps">
    {[55, 40, 48].map(width => (
      <div key={width} className="guide-step">
        <Skeleton width={40} height={40} radius="50%" />
        <Skeleton width={`${width}%`} height={14} radius={4} />
      </div>
    ))}
  </div>
);

export const GuideSkeleton = () => (
  <div className="guide-body" aria-busy>
    <div className="guide-main">
      <Rows />
      <Rows />
    </div>
    <div className="guide-side">
      <div className="guide-side-card">
        <Skeleton width="60%" height={14} radius={4} />
        <Skeleton width="90%" height={14} radius={4} />
      </div>
    </div>
  </div>
);
