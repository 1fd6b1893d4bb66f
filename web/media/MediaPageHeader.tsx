import type { ReactNode } from 'react';
import { lighten } from '../kit/pictures/colour';
import { StickyPageHeader, type StickyPageHeaderProps } from '../kit/pageParts/StickyPageHeader';
import './MediaPageHeader.css';

type MediaPageHeaderProps = Pick<
  StickyPageHeaderProps,
  'color' | 'barColor' | 'container' | 'sectionContainer'
> & {
  /** Comes over the top of the page once the name has been scrolled away. */
  bar: ReactNode;
  /** A picture of the class `media-page-cover`. */
  cover: ReactNode;
  className?: string;
  /** Name and facts, beside the cover. */
  children: ReactNode;
};

/** The head of a page that shows tracks: cover and name over the colour of the cover. */
export const MediaPageHeader = ({
  bar,
  cover,
  className = '',
  children,
  ...sticky
}: MediaPageHeaderProps) => (
  <header className={`media-page-header ${className}`} style={{ color: sticky.color }}>
    <StickyPageHeader barColor={lighten(sticky.color, -15)} {...sticky} hiddenContent activeHeider={260}>
      <div className="media-page-bar">{bar}</div>
    </StickyPageHeader>
    <div className="media-page-lead">
      {cover}
      <div className="media-page-facts">{children}</div>
    </div>
  </header>
);
