import './BusyRing.css';

/** Turns in a button, in place of its glyph, while what was asked for is on its way. */
export const BusyRing = ({ size }: { size: number }) => (
  <span className="busy-ring" style={{ width: size, height: size }} />
);
