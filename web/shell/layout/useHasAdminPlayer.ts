import { matchPath, useLocation } from 'react-router';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { ROUTES } from '../../core/pages/routes';
import { useIsOffline } from '../../core/service/network';
import { useAppSelector } from '../../core/store/hooks';
import { ADMIN_PLAYER_EXCLUDED_ROUTES } from '../appRoutes';

/**
 * Whether the player covers the lower edge of the page instead of being below it: for brand admins on most pages, and
 * for all users in the guide, so that they can pause the music that a step has started.
 */
export function useHasAdminPlayer() {
  const { pathname } = useLocation();
  const isOnline = !useIsOffline();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const hasTrack = useAppSelector(({ player }) => player.currentTrack !== null);
  if (pathname === ROUTES.GUIDE && hasTrack) return true;
  return isBrandAdmin && isOnline && !ADMIN_PLAYER_EXCLUDED_ROUTES.some(route => matchPath(route, pathname));
}
