import type { ReactNode } from 'react';

/** A text of a tour's step, beside the icon of what it speaks of. */
export const TourLine = ({ icon, children }: { icon?: ReactNode; children: ReactNode }) => (
  <div className="tour-line">
    {icon && <span className="tour-line-icon">{icon}</span>}
    <div>{children}</div>
  </div>
);
