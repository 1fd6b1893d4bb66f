import { memo } from 'react';
import { Skeleton } from '../waiting/Skeleton';
import './ChipsSkeleton.css';

const WIDTHS = [48, 96, 72, 110, 84, 64, 120, 90];

/** For the chips that replace the skeleton. */
export const CHIPS_FADE_IN_CLASS = 'chips-fade-in';

type ChipsSkeletonProps = { count?: number; className?: string };

/** Uses `display: contents`: the placeholders are laid out in the parent's row. */
export const ChipsSkeleton = memo(function ChipsSkeleton({ count = 8, className = '' }: ChipsSkeletonProps) {
  return (
    <div role="status" aria-busy className={`chips-skeleton ${className}`}>
      {Array.from({ length: count }, (_, index) => (
        <Skeleton key={index} width={WIDTHS[index % WIDTHS.length]} height={32} radius="var(--r-pill)" />
      ))}
    </div>
  );
});
