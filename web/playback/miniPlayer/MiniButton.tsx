import type { ReactNode } from 'react';
import { lockedBy } from '../../kit/hints/description';

type MiniButtonProps = {
  label: string;
  className?: string;
  /** Why the button is disabled. */
  lockReason?: string;
  onClick: () => void;
  children: ReactNode;
};

/** The tooltip is a plain `title`, which also works in a picture-in-picture window. */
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
