/*
 * Draws a ring that fills clockwise from the top, as two circles on top of each other: a full
 * track, and a value circle whose single dash is shifted to hide the part not reached.
 */
import { memo, type ReactNode } from 'react';
import './ProgressRing.css';

type ProgressRingProps = {
  /** From 0 to 1. */
  value: number;
  size?: number;
  strokeWidth?: number;
  className?: string;
  /** Shown in the middle of the ring. */
  children?: ReactNode;
};

export const ProgressRing = memo(function ProgressRing({
  value,
  size = 64,
  strokeWidth = 5,
  className = '',
  children,
}: ProgressRingProps) {
  // A stroke lies half outside its radius. With the defaults this gives 29.5, and 2.5 more reaches
  // the edge at 32.
  const radius = (size - strokeWidth) / 2;
  // The dash is as long as the circumference, about 185 by default. A value of 0.25 shifts it by
  // 139 and leaves 46 visible; values outside 0 to 1 are clamped.
  const length = 2 * Math.PI * radius;
  const circle = { cx: size / 2, cy: size / 2, r: radius, strokeWidth, fill: 'none' };
  return (
    <span className={`progress-ring ${className}`} style={{ width: size, height: size }}>
      <svg width={size} height={size} viewBox={`0 0 ${size} ${size}`} aria-hidden>
        <circle className="progress-ring__track" {...circle} />
        <circle
          className="progress-ring__value"
          {...circle}
          strokeDasharray={length}
          strokeDashoffset={length * (1 - Math.min(1, Math.max(0, value)))}
          transform={`rotate(-90 ${size / 2} ${size / 2})`}
        />
      </svg>
      {children && <span className="progress-ring__label">{children}</span>}
    </span>
  );
});
