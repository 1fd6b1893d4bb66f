import { matchPath, useLocation } from 'react-router';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { ROUTES } from '../../core/pages/routes';
import { useIsOffline } from '../../core/service/network';
import { useAppSelector } from '../../core/store/hooks';
import { ADMIN_PLAYER_EXCLUDED_ROUTES } from '../appRoutes';

/**
 * Whether the player lies over the foot of the page, as brand admins have it, instead of under it.
 * So does everybody's over the guide: what a step has started can be paused there.
 */
export function useHasAdminPlayer() {
  const { pathname } = useLocation();
  const isOnline = !useIsOffline();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const hasTrack = useAppSelector(({ player }) => player.currentTrack !== null);
  if (pathname === ROUTES.GUIDE && hasTrack) return true;
  return isBrandAdmin && isOnline && !ADMIN_PLAYER_EXCLUDED_ROUTES.some(route => matchPath(route, pathname));
}
