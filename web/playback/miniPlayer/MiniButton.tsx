import type { ReactNode } from 'react';
import { lockedBy } from '../../kit/hints/description';

type MiniButtonProps = {
  label: string;
  className?: string;
  /** Why it can't be pressed now. */
  lockReason?: string;
  onClick: () => void;
  children: ReactNode;
};

/** With the browser's own tooltip: it shows in every document. */
export const MiniButton = ({ label, className = '', lockReason, onClick, children }: MiniButtonProps) => (
  <button
    type="button"
    className={`mp-icon-btn ${className}`}
    title={lockReason ?? label}
    aria-label={label}
    onClick={onClick}
    {...lockedBy(lockReason)}
  >
    {children}
  </button>
);
