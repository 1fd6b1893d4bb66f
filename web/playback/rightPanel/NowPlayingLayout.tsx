import { Tabs } from 'antd';
import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Link } from 'react-router';
import { useAppDispatch } from '../../core/store/hooks';
import { CloseIcon } from '../../kit/icons/actionIcons';
import { IconButton } from '../../kit/buttons/IconButton';
import { closeRightPanel } from './closeRightPanel';
import './NowPlayingLayout.css';

type PanelTabs = {
  activeKey: string;
  items: { key: string; label: ReactNode; disabled?: boolean; children: ReactNode }[];
  onChange: (key: string) => void;
};

type NowPlayingLayoutProps = {
  id?: string;
  title?: ReactNode;
  /** The page that the title leads to. */
  link?: string;
  /** Tabs, in place of title and content. */
  segmented?: PanelTabs;
  /** Rendered before the close button. */
  extra?: ReactNode;
  children?: ReactNode;
};

/** The frame of every panel at the right of the page. */
export const NowPlayingLayout = memo(function NowPlayingLayout({
  id,
  title,
  link,
  segmented,
  extra,
  children,
}: NowPlayingLayoutProps) {
  const name = typeof title === 'string' ? title : undefined;
  const heading = title && (
    <h2 className="playing-section-title" title={name}>
      {title}
    </h2>
  );
  const buttons = (
    <div className="playing-section-buttons">
      {extra}
      <PanelCloseButton />
    </div>
  );
  if (segmented)
    return (
      <section className="playing-section" id={id}>
        {/* Not in the tab bar of Ant Design, where screen readers would count the buttons as tabs. */}
        {buttons}
        <Tabs {...segmented} className="playing-section-segmented" tabBarGutter={0} />
      </section>
    );
  return (
    <section className="playing-section" id={id} aria-label={name}>
      <header className="playing-section-header">
        <div className="playing-section-title-container">
          {link && heading ? (
            <Link className="title-link" to={link}>
              {heading}
            </Link>
          ) : (
            heading
          )}
        </div>
        {buttons}
      </header>
      <div className="playlist-section-content">{children}</div>
    </section>
  );
});

function PanelCloseButton() {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  return (
    <IconButton
      className="playing-section-close-button"
      label={t('Close')}
      icon={<CloseIcon size={18} />}
      onClick={() => dispatch(closeRightPanel())}
    />
  );
}
