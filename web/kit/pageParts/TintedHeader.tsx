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
 * The heading of a page for the whole brand, which stays in sight as a bar. `tinted-body` goes on with its
 * colour below it, or `sectioned-body` where the page has sections.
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
