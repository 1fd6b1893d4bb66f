import { useEffect, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { ROUTES } from '../../core/pages/routes';
import { useIsDesktopOffline } from '../../core/service/network';

/** The sign-in page, and pages that can show downloaded content. */
const OFFLINE_PAGES = /^\/(login$|(premade-)?(playlist|station)\/)/;

/**
 * When the desktop application loses the network, it opens the home page. While it is offline, only `OFFLINE_PAGES`
 * can be opened from there.
 */
export function useOfflineRoutes() {
  const isDesktopOffline = useIsDesktopOffline();
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const wasDesktopOffline = useRef(isDesktopOffline);

  useEffect(() => {
    const hasLostNetwork = isDesktopOffline && !wasDesktopOffline.current;
    wasDesktopOffline.current = isDesktopOffline;
    if (!isDesktopOffline || pathname === ROUTES.HOME) return;
    if (hasLostNetwork || !OFFLINE_PAGES.test(pathname)) void navigate(ROUTES.HOME, { replace: true });
  }, [isDesktopOffline, pathname, navigate]);
}
