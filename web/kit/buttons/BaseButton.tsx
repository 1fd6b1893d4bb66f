/*
 * Draws a button whose label, icon and state come from props, wrapped in a tooltip that shows the
 * lock reason. Three flags are kept apart: natively disabled, merely looking disabled, and
 * loading, which lays a spinner over the hidden content. `WhiteButton` passes everything through
 * and only adds a class.
 */
import { memo, type CSSProperties, type MouseEventHandler, type ReactNode } from 'react';
import { lockedBy } from '../hints/description';
import { Tooltip } from '../hints/Tooltip';
import './BaseButton.css';

export type ButtonSize = 'default' | 'small' | 'xsmall' | 'compact';

export type BaseButtonProps = {
  title?: ReactNode;
  /** Rendered instead of `title`. */
  children?: ReactNode;
  icon?: ReactNode;
  size?: ButtonSize;
  type?: 'button' | 'submit' | 'reset';
  /**
   * Also disables the button, so a second press can't get through while the first is at work.
   */
  loading?: boolean;
  disabled?: boolean;
  /** Disables the button; its tooltip shows this reason. */
  lockReason?: string;
  /** Without it the button looks disabled, unless it submits a form. */
  onClick?: MouseEventHandler<HTMLButtonElement>;
  /**
   * Takes the place of the default spinner, and is called only while `loading` is true.
   */
  renderLoading?: () => ReactNode;
  style?: CSSProperties;
  className?: string;
  iconClassName?: string;
  /**
   * Like `titleStyle`, without effect when `children` are given, since the span that carries both
   * is then not drawn.
   */
  titleClassName?: string;
  titleStyle?: CSSProperties;
};

export const BaseButton = memo(function BaseButton({
  title,
  children,
  icon,
  size = 'default',
  type = 'button',
  loading = false,
  disabled = false,
  lockReason,
  onClick,
  renderLoading,
  style,
  className = '',
  iconClassName,
  titleClassName,
  titleStyle,
}: BaseButtonProps) {
  const isOff = disabled || loading;
  // Wider than `isOff`, which alone sets the native attribute. A plain button without `onClick`
  // gets the `disabled` class but stays enabled, while a submit button without one looks normal.
  // An empty `lockReason` still counts as locked here, because only undefined means none.
  const looksOff = isOff || lockReason !== undefined || (!onClick && type === 'button');
  return (
    <Tooltip title={lockReason}>
      <button
        type={type}
        className={`base-button ${className} ${size} ${looksOff ? 'disabled' : ''}`}
        style={style}
        disabled={isOff}
        aria-busy={loading}
        onClick={onClick}
        {...lockedBy(lockReason)}
      >
        {/* While loading, the content is only transparent, so that the button keeps its width. */}
        <span className="button-content" style={{ opacity: loading ? 0 : undefined }}>
          {icon && <span className={iconClassName}>{icon}</span>}
          {children ?? (
            <span className={titleClassName} style={titleStyle}>
              {title}
            </span>
          )}
        </span>
        {loading && (
          <span className="button-loading-overlay" aria-hidden>
            {renderLoading ? renderLoading() : <span className={`spinner-wrapper loading ${size}`} />}
          </span>
        )}
      </button>
    </Tooltip>
  );
});

export const WhiteButton = memo(function WhiteButton({ className = '', ...props }: BaseButtonProps) {
  return <BaseButton {...props} className={`white-button ${className}`} />;
});
