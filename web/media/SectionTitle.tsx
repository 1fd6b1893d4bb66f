/*
 * Draws the heading of a section, as a link if there is a page with the whole list and as plain
 * text otherwise. The children stay outside the link, so controls among them can be clicked
 * separately.
 */
import type { CSSProperties, ReactNode } from 'react';
import { Link } from 'react-router';
import './SectionTitle.css';

export type SectionTitleProps = {
  title: ReactNode;
  /** A small line above the title. */
  titleEyebrow?: ReactNode;
  /** Page with the whole list. */
  moreUrl?: string;
  /** Beside the title. */
  children?: ReactNode;
  style?: CSSProperties;
};

export function SectionTitle({ title, titleEyebrow, moreUrl, children, style }: SectionTitleProps) {
  // The `title` attribute takes only a string. For other nodes it is undefined, and React leaves
  // the attribute out.
  const fullText = typeof title === 'string' ? title : undefined;
  const heading = (
    <h2 className="playlist-header" style={style}>
      {moreUrl ? (
        <Link to={moreUrl} className="playlist-header-text" title={fullText}>
          {title}
        </Link>
      ) : (
        <span className="playlist-header-text" title={fullText}>
          {title}
        </span>
      )}
      {children}
    </h2>
  );
  if (!titleEyebrow) return heading;
  return (
    <div className="playlist-section-header">
      <p className="playlist-section-eyebrow">{titleEyebrow}</p>
      {heading}
    </div>
  );
}
