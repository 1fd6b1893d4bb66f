/*
 * Draws a tag with an optional icon, as a button if it has an `onClick` and as a span otherwise.
 * The text goes through `capitalize`, while the tooltip and the label are used as they are.
 * Colours become inline styles, and `style` is spread after them, so it overrides them.
 */
import { memo, type CSSProperties, type MouseEventHandler, type ReactNode } from 'react';
import { capitalize } from '../screen/text';
import { Tooltip } from '../hints/Tooltip';
import './TagChip.css';

type TagChipProps = {
  text: string;
  size?: 'tiny' | 'small' | 'medium' | 'default';
  icon?: ReactNode;
  onClick?: MouseEventHandler<HTMLElement>;
  tooltip?: string;
  /** Announced by screen readers instead of a text that is too short to be understood alone. */
  ariaLabel?: string;
  /** Background colour. */
  color?: string;
  textColor?: string;
  borderColor?: string;
  /**
   * Makes the border transparent instead of removing it; `borderColor` is then ignored.
   */
  borderless?: boolean;
  className?: string;
  style?: CSSProperties;
};

export const TagChip = memo(function TagChip({
  text,
  size = 'default',
  icon,
  onClick,
  tooltip,
  ariaLabel,
  color,
  textColor,
  borderColor,
  borderless,
  className = '',
  style,
}: TagChipProps) {
  // A plain span has no role that could carry a name, so one with `ariaLabel` gets the role `img`.
  // A button needs no such role.
  const Element = onClick ? 'button' : 'span';
  return (
    <Tooltip title={tooltip} placement="bottom">
      <Element
        type={onClick && 'button'}
        className={`tag-chip ${size} ${onClick ? 'clickable' : ''} ${className}`}
        style={{
          background: color,
          color: textColor,
          borderColor: borderless ? 'transparent' : borderColor,
          ...style,
        }}
        role={ariaLabel && !onClick ? 'img' : undefined}
        aria-label={ariaLabel}
        onClick={onClick}
      >
        {icon}
        <span className="tag-chip-label">{capitalize(text)}</span>
      </Element>
    </Tooltip>
  );
});
