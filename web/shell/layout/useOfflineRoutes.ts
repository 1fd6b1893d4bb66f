import { useEffect, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { isDesktopApp } from '../../core/config';
import { useIsOffline } from '../../core/network';
import { ROUTES } from '../../core/routes';

/** Pages that have something to show from the copies on this computer. */
const OFFLINE_PAGES = /^\/(login$|(premade-)?(playlist|station)\/)/;

/** Without a network the desktop application keeps to them. */
export function useOfflineRoutes() {
  const { isOnline } = useIsOffline();
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const wasOnline = useRef(isOnline);

  useEffect(() => {
    const hasLostNetwork = wasOnline.current && !isOnline;
    wasOnline.current = isOnline;
    if (!isDesktopApp() || isOnline || pathname === ROUTES.HOME) return;
    if (hasLostNetwork || !OFFLINE_PAGES.test(pathname)) void navigate(ROUTES.HOME, { replace: true });
  }, [isOnline, pathname, navigate]);
}
