import './BusyRing.css';

/** A spinner for a small part of the page, such as a button whose request is pending. */
export const BusyRing = ({ size }: { size: number }) => (
  <span className="busy-ring" style={{ width: size, height: size }} />
);
