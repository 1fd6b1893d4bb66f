/*
 * Renders a page's title twice: in a sticky bar, and as the `h1` in the normal flow. The refs in
 * `containers` go straight to the bar, which watches the scroll position of one and takes its
 * width from the other. The bar's copy is rendered only after scrolling more than 45 pixels, so at
 * the top of the page the title appears once.
 */
import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { IconButton } from '../buttons/IconButton';
import { ArrowLeftIcon } from '../icons/signIcons';
import { InfoTip } from '../hints/InfoTip';
import type { PageHeaderRefs } from './pageProps';
import { StickyPageHeader } from './StickyPageHeader';
import './PageHeader.css';

/**
 * The refs are optional here. Without `container` the bar has no scroll position to watch and its
 * title never appears; without `sectionContainer` it is 100% wide.
 */
type PageHeaderProps = Partial<PageHeaderRefs> & {
  title: ReactNode;
  /** Actions at the right. */
  extra?: ReactNode;
  tooltip?: string;
  subtitle?: ReactNode;
  onBack?: () => void;
  /** Space below, in pixels. */
  margin?: number;
};

/** The heading of a page. Except on phones, a bar with the title stays visible while the page scrolls. */
export const PageHeader = memo(function PageHeader({
  title,
  extra,
  tooltip,
  subtitle,
  onBack,
  margin = 20,
  ...containers
}: PageHeaderProps) {
  // The same element is used in the bar and in the body, and React mounts it separately in each.
  // Without `onBack` it is undefined and renders nothing.
  const back = onBack && <BackButton onBack={onBack} />;
  return (
    <header className="page-header" style={{ marginBottom: margin }}>
      <StickyPageHeader color="#1a1919" activeHeider={45} hiddenContent {...containers}>
        <div className="page-header-bar">
          {back}
          <span className="page-header-title">{title}</span>
        </div>
      </StickyPageHeader>
      <div className="page-header-body">
        <div className="page-header-line">
          {back}
          <h1 className="page-header-title">{title}</h1>
          {tooltip && <InfoTip text={tooltip} size={18} />}
        </div>
        {extra && <div className="page-header-extra">{extra}</div>}
        {subtitle && <p className="page-header-subtitle">{subtitle}</p>}
      </div>
    </header>
  );
});

function BackButton({ onBack }: { onBack: () => void }) {
  const { t } = useTranslation('navigation');
  return (
    <IconButton
      className="page-header-back"
      label={t('Go back')}
      icon={<ArrowLeftIcon size={24} />}
      onClick={onBack}
    />
  );
}
