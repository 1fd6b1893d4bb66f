import './BusyRing.css';

/** Replaces the icon of a button while its request is pending. */
export const BusyRing = ({ size }: { size: number }) => (
  <span className="busy-ring" style={{ width: size, height: size }} />
);
