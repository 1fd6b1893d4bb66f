import type { CSSProperties } from 'react';
import './Skeleton.css';

type SkeletonProps = {
  width?: CSSProperties['width'];
  height?: CSSProperties['height'];
  radius?: CSSProperties['borderRadius'];
  className?: string;
  style?: CSSProperties;
};

/** A placeholder with the size of the content that is loading. */
export const Skeleton = ({ width, height, radius, className = '', style }: SkeletonProps) => (
  <span
    className={`skeleton ${className}`}
    style={{ width, height, borderRadius: radius, ...style }}
    aria-hidden
  />
);
