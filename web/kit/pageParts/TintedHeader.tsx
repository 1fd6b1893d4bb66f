import { memo, type ReactNode } from 'react';
import { DEFAULT_BACKGROUND_COLOR } from '../pictures/imageColours';
import type { PageHeaderRefs } from './pageProps';
import { StickyPageHeader, type StickyPageHeaderProps } from './StickyPageHeader';
import './TintedHeader.css';

type TintedHeaderProps = PageHeaderRefs &
  Pick<StickyPageHeaderProps, 'activeHeider'> & {
    title: string;
    /** One line that says what the page is for. */
    text: string;
    /** Actions at the right. */
    extra?: ReactNode;
  };

/**
 * The heading of a page, on a tinted background. Except on phones, a bar with the title stays visible while the page
 * scrolls. The content below belongs in an element with the class `tinted-body`, or `sectioned-body` on pages with
 * sections, which continues the background colour.
 */
export const TintedHeader = memo(function TintedHeader({ title, text, extra, ...bar }: TintedHeaderProps) {
  return (
    <>
      <StickyPageHeader color={DEFAULT_BACKGROUND_COLOR} hiddenContent {...bar}>
        <div className="tinted-header-bar">{title}</div>
      </StickyPageHeader>
      <header className="tinted-header">
        <div>
          <h1>{title}</h1>
          <p>{text}</p>
        </div>
        {extra}
      </header>
    </>
  );
});
