import type { ZoneStatus } from './zoneStatus';
import './StatusDot.css';

type StatusDotProps = {
  status: ZoneStatus | 'subscribed' | 'payment_due' | 'unsubscribed' | 'inactive';
};

/** Stands beside the word that says the same. */
export const StatusDot = ({ status }: StatusDotProps) => (
  <span className={`status-dot is-${status}`} aria-hidden />
);
