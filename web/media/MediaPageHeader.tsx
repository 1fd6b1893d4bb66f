import type { ReactNode } from 'react';
import { lighten } from '../kit/pictures/colour';
import { StickyPageHeader, type StickyPageHeaderProps } from '../kit/pageParts/StickyPageHeader';
import './MediaPageHeader.css';

type MediaPageHeaderProps = Pick<
  StickyPageHeaderProps,
  'color' | 'barColor' | 'container' | 'sectionContainer'
> & {
  /** Shown at the top of the page once the name has scrolled out of view. */
  bar: ReactNode;
  /** An element with the class `media-page-cover`. */
  cover: ReactNode;
  className?: string;
  /** Name and facts, beside the cover. */
  children: ReactNode;
};

/** The header of an item's page: cover and name on the colour of the cover. */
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
