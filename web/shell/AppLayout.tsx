import type { CSSProperties } from 'react';
import { useLocation } from 'react-router';
import { selectIsBrandAdmin } from '../core/auth/authSelectors';
import { useIsReseller } from '../core/auth/impersonation';
import { ANCHORS } from '../core/pages/anchors';
import { getCurrentPath, isPublicRoute, ROUTES } from '../core/pages/routes';
import { useIsOffline, useIsDesktopOffline } from '../core/service/network';
import { useAppSelector } from '../core/store/hooks';
import './AppLayout.css';
import { AppRoutes } from './layout/AppRoutes';
import { Drawers } from './layout/Drawers';
import { Panels } from './layout/Panels';
import { FramePart } from './layout/FramePart';
import { MenuBar, Player } from './layout/Player';
import { SkipLinks } from './layout/SkipLinks';
import { TopBar } from './layout/TopBar';
import { useHasAdminPlayer } from './layout/useHasAdminPlayer';
import { useLibraryPages } from './layout/useLibraryPages';
import { hasDrawers, useWidthClass } from './layout/windowWidth';
import { loadedComponent } from './loadedPage';
import { GlobalUserModals, LayoutModals } from './ModalHosts';
import { lazy, preload } from './modules';
import { pages } from './pageModules';
import { Navbar } from './topBar/Navbar';
import './registerMenus';
import { useOnboardingGuideRefresh } from './useOnboardingGuideRefresh';

// Most users open the home page first, or come to it after the sign-in.
if (getCurrentPath() === ROUTES.HOME || isPublicRoute()) preload(pages.HomePage);

const PlaybackSync = loadedComponent(preload(lazy(() => import('./PlaybackSync'), 'PlaybackSync')), {
  isQuiet: true,
});
const PaymentBanner = loadedComponent(
  preload(lazy(() => import('../account/billing/PaymentDueBanner'), 'PaymentDueBanner')),
  { isQuiet: true },
);
const GuideCard = loadedComponent(preload(lazy(() => import('../monitoring/guide/GuideCard'), 'GuideCard')), {
  isQuiet: true,
});

/** Pages that take the whole height: no banner above them, no player below. */
const FULL_PAGES: string[] = [ROUTES.PRICING, ROUTES.USER_PROFILE, ROUTES.GUIDE];

/** The frame around the pages of signed-in users. Loaded on demand, so that the sign-in page appears sooner. */
export function AppLayout() {
  useOnboardingGuideRefresh();
  useLibraryPages();
  const isOffline = useIsOffline();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const isFullPage = FULL_PAGES.includes(useLocation().pathname);
  const width = useWidthClass();
  const isPhone = width === 'phone';
  /** Brand admins have the player inside the pages instead, unless they are offline. */
  const hasPlayer = !isBrandAdmin || isOffline;

  const getRoomBelow = () => {
    if (isPhone) return 0;
    if (isFullPage) return 10;
    return hasPlayer ? 94 : 10; // the height of the player, see PlayingBar.css
  };
  const style: CSSProperties & Record<'--room-below', string> = { '--room-below': `${getRoomBelow()}px` };

  return (
    <>
      <SkipLinks />
      {hasDrawers(width) && (
        <FramePart>
          <Drawers />
        </FramePart>
      )}
      <LayoutModals />
      <div
        id="main-content"
        className={`main-container ${isPhone || hasPlayer ? '' : 'is-admin'}`}
        style={style}
      >
        <TopBar>
          <FramePart>
            <Navbar />
          </FramePart>
        </TopBar>
        <Panels>
          {!isFullPage && <Banners />}
          <main className="center-panel__content">
            <GlobalUserModals />
            <AppRoutes />
          </main>
        </Panels>
      </div>
      {!isFullPage && <footer id={ANCHORS.playingBar}>{hasPlayer ? <Player /> : <AdminFoot />}</footer>}
      <PlaybackSync />
    </>
  );
}

function Banners() {
  const { pathname } = useLocation();
  const isDesktopOffline = useIsDesktopOffline();
  const isReseller = useIsReseller();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  // The dashboard has a `GuideCard` of its own.
  const hasDashboard = isBrandAdmin && !isReseller && !isDesktopOffline;
  return (
    <div className="center-panel__banners">
      <PaymentBanner />
      {pathname === ROUTES.HOME && !hasDashboard && <GuideCard />}
    </div>
  );
}

/** The menu bar of phones. If the player covers the lower edge of the page, it already contains this bar. */
const AdminFoot = () => (useHasAdminPlayer() ? null : <MenuBar />);
