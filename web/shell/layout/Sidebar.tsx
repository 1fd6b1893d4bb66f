import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useIsReseller } from '../../core/auth/impersonation';
import { useIsOffline } from '../../core/service/network';
import { useAppSelector } from '../../core/store/hooks';
import { loadedComponent } from '../loadedPage';
import { lazy, preload } from '../modules';
import { BrandAdminNavigation, ResellerNavigation } from '../navigation/AdminNavigation';
import { MainNavigation } from '../navigation/MainNavigation';
import { LibraryDrawerButton, SidebarToggle } from '../navigation/SidebarToggle';
import { hasDrawers, useWidthClass } from './windowWidth';
import './Sidebar.css';

export const LibraryPanel = loadedComponent(
  preload(lazy(() => import('../../library/panel/LibraryPanel'), 'LibraryPanel')),
);

/**
 * The navigation and, if there is enough room, the user's library. The header of the library contains the button that
 * collapses the sidebar. Brand admins and resellers have no library while online: they get a `SidebarToggle` instead.
 */
export const Sidebar = memo(function Sidebar() {
  const { t } = useTranslation('navbar');
  const isOffline = useIsOffline();
  const isReseller = useIsReseller();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const width = useWidthClass();
  const libraryButton = hasDrawers(width) && <LibraryDrawerButton />;
  const hasPanel = !libraryButton && (isOffline || !(isReseller || isBrandAdmin));
  return (
    <div className="sidebar">
      {!hasPanel && width === 'wide' && <SidebarToggle />}
      {isReseller ? (
        <>
          {libraryButton}
          <ResellerNavigation />
        </>
      ) : (
        <>
          <MainNavigation />
          {libraryButton}
          {isBrandAdmin && <BrandAdminNavigation />}
        </>
      )}
      {hasPanel && (
        <section className="sidebar-library" aria-label={t('Your Library')}>
          <LibraryPanel />
        </section>
      )}
    </div>
  );
});
