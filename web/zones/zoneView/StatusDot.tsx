import type { ZoneStatus } from './zoneStatus';
import './StatusDot.css';

type StatusDotProps = {
  status: ZoneStatus | 'subscribed' | 'payment_due' | 'unsubscribed' | 'inactive';
};

/** Hidden from screen readers, because a text with the status is beside it. */
export const StatusDot = ({ status }: StatusDotProps) => (
  <span className={`status-dot is-${status}`} aria-hidden />
);
