import type { ReactNode } from 'react';
import { LoginHeader, type LoginHeaderProps } from './LoginHeader';
import { SiteFooter } from './SiteFooter';
import { usePublicPageScroll } from './usePublicPageScroll';
import './PublicPage.css';

type PublicPageProps = {
  className?: string;
  header?: Omit<LoginHeaderProps, 'variant'>;
  hasFooter?: boolean;
  children: ReactNode;
};

/** The frame of all pages that need no session. */
export function PublicPage({ className = '', header, hasFooter = true, children }: PublicPageProps) {
  usePublicPageScroll();
  return (
    <div className={`public-page ${className}`}>
      <div className="public-page-background" aria-hidden>
        <i className="public-page-ring" />
        <i className="public-page-glow" />
      </div>
      <LoginHeader variant="gradient" {...header} />
      <main className="public-page-main">{children}</main>
      {hasFooter && <SiteFooter />}
    </div>
  );
}
