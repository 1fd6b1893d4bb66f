import type { CSSProperties, ReactNode } from 'react';
import { Tooltip } from '../../kit/hints/Tooltip';

type NavbarIconButtonProps = {
  /** Tooltip and accessible name. */
  text: string;
  icon: ReactNode;
  className?: string;
  styles?: CSSProperties;
  onClick: () => void;
};

export const NavbarIconButton = ({ text, icon, className, styles, onClick }: NavbarIconButtonProps) => (
  <Tooltip title={text} placement="bottom">
    <button type="button" className={className} style={styles} aria-label={text} onClick={onClick}>
      {icon}
    </button>
  </Tooltip>
);
