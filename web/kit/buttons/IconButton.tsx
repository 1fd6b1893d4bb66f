import type { MouseEvent, ReactNode } from 'react';
import { description } from '../hints/description';
import { Tooltip, type TooltipProps } from '../hints/Tooltip';
import { stopEvent } from '../screen/stopEvent';
import './IconButton.css';

type IconButtonProps = {
  /** Announced by screen readers, and shown as tooltip. */
  label: string;
  icon: ReactNode;
  /** For toggle buttons: whether they are on. */
  active?: boolean;
  /** The button stays focusable, so that its tooltip can say why. */
  disabled?: boolean;
  /** Shown instead of the label, for example why the button is disabled. */
  tooltip?: ReactNode;
  placement?: TooltipProps['placement'];
  id?: string;
  className?: string;
  /** Not needed where a parent handles the click, such as `ActionMenuDropdown`. */
  onClick?: (event: MouseEvent<HTMLButtonElement>) => void;
};

export const IconButton = ({
  label,
  icon,
  active,
  tooltip = label,
  placement,
  className = '',
  disabled = false,
  onClick,
  ...props
}: IconButtonProps) => (
  <Tooltip title={tooltip} placement={placement}>
    <button
      type="button"
      className={`icon-button ${active ? 'is-active' : ''} ${className}`}
      aria-label={label}
      aria-pressed={active}
      {...description(disabled && tooltip !== label && typeof tooltip === 'string' ? tooltip : undefined)}
      aria-disabled={disabled}
      {...props}
      onClick={disabled ? stopEvent : onClick}
    >
      {icon}
    </button>
  </Tooltip>
);
