import type { ZoneStatus } from './zoneStatus';
import './StatusDot.css';

type StatusDotProps = {
  status: ZoneStatus | 'subscribed' | 'payment_due' | 'unsubscribed' | 'inactive';
  /** For dots without their word beside them. */
  label?: string;
};

export const StatusDot = ({ status, label }: StatusDotProps) => (
  <span
    className={`status-dot is-${status}`}
    role={label ? 'img' : undefined}
    aria-label={label}
    aria-hidden={!label}
  />
);
