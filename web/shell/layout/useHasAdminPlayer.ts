import { matchPath, useLocation } from 'react-router';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useAppSelector } from '../../core/hooks';
import { useIsOffline } from '../../core/network';
import { ADMIN_PLAYER_EXCLUDED_ROUTES } from '../appRoutes';

/** Whether the player lies over the foot of the page, as brand admins have it, instead of under it. */
export function useHasAdminPlayer() {
  const { pathname } = useLocation();
  const { isOnline } = useIsOffline();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  return isBrandAdmin && isOnline && !ADMIN_PLAYER_EXCLUDED_ROUTES.some(route => matchPath(route, pathname));
}
