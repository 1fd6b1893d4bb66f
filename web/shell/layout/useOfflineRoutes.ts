import { useEffect, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { ROUTES } from '../../core/pages/routes';
import { useIsCutOff } from '../../core/service/network';

/** Pages that have something to show from the copies on this computer. */
const OFFLINE_PAGES = /^\/(login$|(premade-)?(playlist|station)\/)/;

/** Without a network the desktop application keeps to them. */
export function useOfflineRoutes() {
  const isCutOff = useIsCutOff();
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const wasCutOff = useRef(isCutOff);

  useEffect(() => {
    const hasLostNetwork = isCutOff && !wasCutOff.current;
    wasCutOff.current = isCutOff;
    if (!isCutOff || pathname === ROUTES.HOME) return;
    if (hasLostNetwork || !OFFLINE_PAGES.test(pathname)) void navigate(ROUTES.HOME, { replace: true });
  }, [isCutOff, pathname, navigate]);
}
