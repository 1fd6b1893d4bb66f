/*
 * Lays out the top of a guide page: a sticky bar with the short title, then the full title, the
 * subtitle and an optional action beside them.
 */
import type { ReactNode } from 'react';
import type { PageHeaderRefs } from '../../kit/pageParts/pageProps';
import { StickyPageHeader } from '../../kit/pageParts/StickyPageHeader';

type GuideHeaderProps = PageHeaderRefs & {
  title: string;
  /** Title of the sticky header, which appears when the page is scrolled. */
  compactTitle: string;
  subtitle: string;
  action: ReactNode;
};

/**
 * `containers` collects the remaining props, the header refs, and hands them to the sticky header
 * unchanged.
 */
export const GuideHeader = ({ title, compactTitle, subtitle, action, ...containers }: GuideHeaderProps) => (
  <header>
    <StickyPageHeader color="#303030" hiddenContent {...containers}>
      <span className="guide-header-bar">{compactTitle}</span>
    </StickyPageHeader>
    <div className="guide-header-body">
      <div className="guide-header-texts">
        <h1>{title}</h1>
        <p>{subtitle}</p>
      </div>
      {action}
    </div>
  </header>
);
