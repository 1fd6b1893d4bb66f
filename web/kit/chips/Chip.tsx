/*
 * Draws a label inside a tooltip, as a button when it can be clicked or is disabled, and as a
 * plain span otherwise. A disabled chip loses its click handler but only gets `aria-disabled`, not
 * `disabled`, so it can still take the focus and show why it is locked. The parent decides whether
 * it is `active`.
 */
import { memo, type MouseEvent, type ReactNode } from 'react';
import { description } from '../hints/description';
import { Tooltip } from '../hints/Tooltip';
import './Chip.css';

type ChipProps = {
  text: ReactNode;
  active?: boolean;
  onClick?: (event: MouseEvent) => void;
  disabled?: boolean;
  size?: 'tiny' | 'compact' | 'small';
  /**
   * Only a string is also passed to `description` when the chip is disabled; other nodes appear
   * just in the tooltip.
   */
  tooltip?: ReactNode;
  /** Announced by screen readers instead of a text that is too short to be understood alone. */
  ariaLabel?: string;
  opacity?: number;
  /** Lets a long label take several lines. */
  wrap?: boolean;
  className?: string;
  ariaPressed?: boolean;
};

export const Chip = memo(function Chip({
  text,
  active,
  onClick,
  disabled,
  size,
  tooltip,
  ariaLabel,
  opacity,
  wrap,
  className = '',
  ariaPressed,
}: ChipProps) {
  const Element = onClick || disabled ? 'button' : 'span';
  return (
    <Tooltip title={tooltip} placement="bottom">
      <Element
        type={Element === 'button' ? 'button' : undefined}
        className={`chip ${size ?? ''} ${active ? 'active' : ''} ${wrap ? 'wrap' : ''} ${className}`}
        style={{ opacity: opacity || undefined }}
        aria-label={ariaLabel}
        aria-pressed={ariaPressed}
        aria-disabled={disabled}
        {...description(disabled && typeof tooltip === 'string' ? tooltip : undefined)}
        onClick={disabled ? undefined : onClick}
      >
        <span className="chip-label">{text}</span>
      </Element>
    </Tooltip>
  );
});
