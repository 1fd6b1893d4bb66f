import type { MouseEvent, ReactNode } from 'react';
import { description } from '../hints/description';
import { Tooltip, type TooltipProps } from '../hints/Tooltip';
import { stopEvent } from '../screen/stopEvent';
import './IconButton.css';

type IconButtonProps = {
  /** Read out, and shown as tooltip. */
  label: string;
  icon: ReactNode;
  /** Whether what the button switches is on, for buttons that switch something. */
  active?: boolean;
  /** It stays in reach of the keyboard, so that everybody learns why. */
  disabled?: boolean;
  /** In place of the label, such as why the button is disabled. */
  tooltip?: ReactNode;
  placement?: TooltipProps['placement'];
  id?: string;
  className?: string;
  /** Without it the press belongs to what is around the button, such as the area of a menu. */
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
