import { memo, useEffect, useState, type ReactNode } from 'react';
import { Tooltip } from '../../kit/hints/Tooltip';
import './NavigationItem.css';

export type NavigationItemProps = {
  id: string;
  icon: ReactNode;
  label: string;
  tooltipTitle: string;
  /** Whether there is room for the label. */
  isOpen?: boolean;
  isActive?: boolean;
  badge?: ReactNode;
  onClick: () => void;
};

export const NavigationItem = memo(function NavigationItem({
  id,
  icon,
  label,
  tooltipTitle,
  isOpen = false,
  isActive = false,
  badge,
  onClick,
}: NavigationItemProps) {
  const hasLabel = useDelayedHide(isOpen);
  return (
    <button
      type="button"
      id={id}
      className={`navigation-item ${isOpen ? 'open' : ''} ${isActive ? 'active' : ''}`}
      aria-label={isOpen && badge ? undefined : tooltipTitle} // the accessible name has to include the badge
      aria-current={isActive ? 'page' : undefined}
      onClick={onClick}
    >
      <span className="navigation-item__content">
        <Tooltip title={tooltipTitle} placement="right">
          <span className="navigation-item__icon">{icon}</span>
        </Tooltip>
        {hasLabel && (
          <span className="Navigation-button" title={label} aria-hidden={!isOpen}>
            {label}
          </span>
        )}
        {isOpen && badge}
      </span>
    </button>
  );
});

const CLOSING_MS = 200;

/** Returns `isOpen`, but becomes false with a delay: the label stays while the closing sidebar has room for it. */
function useDelayedHide(isOpen: boolean) {
  const [isStillShown, setIsStillShown] = useState(isOpen);
  useEffect(() => {
    const timer = setTimeout(setIsStillShown, isOpen ? 0 : CLOSING_MS, isOpen);
    return () => clearTimeout(timer);
  }, [isOpen]);
  return isOpen || isStillShown;
}
