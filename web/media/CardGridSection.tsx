/*
 * Puts cards under a section header, either in a horizontal scroller or in a plain grid. Props
 * that it doesn't use itself go on to `MediaSection`. Only the plain grid receives `gridRef`,
 * `style` and the one-row class.
 */
import type { CSSProperties, ReactNode, Ref } from 'react';
import { HorizontalScroller } from '../kit/lists/HorizontalScroller';
import { gridCardSkeletons } from './GridCardSkeletons';
import { MediaSection, type MediaSectionProps } from './MediaSection';

type CardGridSectionProps = MediaSectionProps & {
  gridRef?: Ref<HTMLDivElement>;
  horizontalScroll?: boolean;
  multipleRows?: boolean;
  displaySkeletons?: boolean;
  className?: string;
  style?: CSSProperties;
  children?: ReactNode;
};

/** A titled grid that a page fills with cards of its own. */
export function CardGridSection({
  gridRef,
  horizontalScroll = false,
  multipleRows = false,
  displaySkeletons = false,
  className = 'playlist-grid',
  style,
  children,
  ...header
}: CardGridSectionProps) {
  // Skeletons replace the children, even those already passed.
  const content = displaySkeletons ? gridCardSkeletons(multipleRows ? 12 : 6) : children;
  // Limits only the default grid to one row; a caller with its own `className` decides about rows
  // itself.
  const rows = className === 'playlist-grid' && !multipleRows ? 'is-one-row' : '';
  return (
    <MediaSection {...header}>
      {horizontalScroll ? (
        <HorizontalScroller className={className}>{content}</HorizontalScroller>
      ) : (
        <div ref={gridRef} className={`${className} ${rows}`} style={style}>
          {content}
        </div>
      )}
    </MediaSection>
  );
}
