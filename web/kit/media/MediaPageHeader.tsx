import type { ReactNode } from 'react';
import { StickyPageHeader, type StickyPageHeaderProps } from '../base/pageParts/StickyPageHeader';
import './MediaPageHeader.css';

export type MediaPageHeaderProps = Pick<StickyPageHeaderProps, 'color' | 'container' | 'sectionContainer'> & {
  /** Comes over the top of the page once the name has been scrolled away. */
  bar: ReactNode;
  /** A picture of the class `media-page-cover`. */
  cover: ReactNode;
  /** Where the bar does not take the page's colour. */
  barColor?: string;
  className?: string;
  /** Name and facts, beside the cover. */
  children: ReactNode;
};

/** The head of a page that shows tracks: cover and name over the colour of the cover. */
export const MediaPageHeader = ({
  bar,
  cover,
  barColor,
  className = '',
  children,
  ...sticky
}: MediaPageHeaderProps) => (
  <header className={`media-page-header ${className}`} style={{ color: sticky.color }}>
    <StickyPageHeader {...sticky} color={barColor ?? sticky.color} hiddenContent activeHeider={260}>
      <div className="media-page-bar">{bar}</div>
    </StickyPageHeader>
    <div className="media-page-lead">
      {cover}
      <div className="media-page-facts">{children}</div>
    </div>
  </header>
);
