import type { CSSProperties, ReactNode } from 'react';
import './Icon.css';

export type IconProps = {
  /** In pixels; the style sheet of a menu or button may override it. */
  size?: number;
  /** White, and its main shape filled. */
  active?: boolean;
  className?: string;
  style?: CSSProperties;
};

/**
 * The frame of all our icons: 24 units wide, in the colour of the surrounding text. Screen readers ignore icons; the
 * button or link around them has the name.
 */
export function Icon({ size = 20, active, className, style, children }: IconProps & { children: ReactNode }) {
  return (
    <svg
      className={iconClass(active, className)}
      style={style}
      width={size}
      height={size}
      viewBox="0 0 24 24"
      aria-hidden
    >
      {children}
    </svg>
  );
}

export const iconClass = (active?: boolean, className?: string) =>
  ['icon', active && 'is-active', className].filter(Boolean).join(' ');
