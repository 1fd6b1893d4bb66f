import type { ReactNode } from 'react';

/** A text of a tour's step, with an icon beside it. */
export const TourLine = ({ icon, children }: { icon?: ReactNode; children: ReactNode }) => (
  <div className="tour-line">
    {icon && <span className="tour-line-icon">{icon}</span>}
    <div>{children}</div>
  </div>
);
