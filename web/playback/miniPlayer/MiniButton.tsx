import type { ReactNode } from 'react';

type MiniButtonProps = {
  label: string;
  className?: string;
  disabled?: boolean;
  onClick: () => void;
  children: ReactNode;
};

/** With the browser's own tooltip: it shows in every document. */
export const MiniButton = ({ label, className = '', disabled, onClick, children }: MiniButtonProps) => (
  <button
    type="button"
    className={`mp-icon-btn ${className}`}
    title={label}
    aria-label={label}
    disabled={disabled}
    onClick={onClick}
  >
    {children}
  </button>
);
