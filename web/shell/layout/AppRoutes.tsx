import { memo, useLayoutEffect, useMemo, useRef, type RefObject } from 'react';
import { useLocation, useRoutes, type RouteObject } from 'react-router';
import { useImpersonation } from '../../core/auth/impersonation';
import { ANCHORS } from '../../core/pages/anchors';
import { useIsDesktopOffline } from '../../core/service/network';
import { useAppSelector } from '../../core/store/hooks';
import { useBodyClass } from '../../kit/screen/useBodyClass';
import { buildAppRoutes, type AppRoute } from '../appRoutes';
import { focusPage } from '../../kit/screen/keepFocus';
import { usePageSEO } from '../usePageSEO';
import { Player } from './Player';
import { useHasAdminPlayer } from './useHasAdminPlayer';
import { useOfflineRoutes } from './useOfflineRoutes';
import './AppRoutes.css';

/** Renders the page for the current URL and, if `useHasAdminPlayer` says so, the player over its lower edge. */
export const AppRoutes = memo(function AppRoutes() {
  const container = useRef<HTMLDivElement>(null);
  const { pathname } = useLocation();
  const hasAdminPlayer = useHasAdminPlayer();
  useBodyClass('has-admin-player', hasAdminPlayer);
  const routes = useAppRoutes(container);
  const page = useRoutes(useMemo(() => routes.flatMap(toRouteObjects), [routes]));
  usePageSEO(routes);
  useOfflineRoutes();
  const shown = useRef(pathname);
  useLayoutEffect(() => {
    if (container.current) container.current.scrollTop = 0;
    if (shown.current !== pathname) focusPage();
    shown.current = pathname;
  }, [pathname]);

  return (
    <div className="page-area">
      <div id={ANCHORS.mainScrollContainer} className="Main-section" ref={container}>
        <div className="page-area-inner">{page}</div>
      </div>
      {hasAdminPlayer && (
        <div className="admin-player">
          <Player forAdmin />
        </div>
      )}
    </div>
  );
});

/** Returns the same routes until something relevant changes: records in the store are often replaced by equal ones. */
function useAppRoutes(container: RefObject<HTMLElement | null>) {
  const isOffline = useIsDesktopOffline();
  const { isAdminImpersonating } = useImpersonation();
  const user = useAppSelector(
    ({ auth }) => auth.user,
    (one, other) =>
      one?.role === other?.role &&
      one?.isBrandAdmin === other?.isBrandAdmin &&
      one?.permissions?.join() === other?.permissions?.join(),
  );
  const impersonableUsers = useAppSelector(
    ({ users }) => users.users,
    (one, other) => one.length > 0 === other.length > 0,
  );
  return useMemo(
    () => buildAppRoutes({ user, container, isOffline, impersonableUsers, isAdminImpersonating }),
    [user, container, isOffline, impersonableUsers, isAdminImpersonating],
  );
}

const toRouteObjects = ({ path, element, children }: AppRoute): RouteObject[] =>
  [path].flat().map(each => {
    if (each === '') return { index: true, element };
    return { path: each, element, children: children?.flatMap(toRouteObjects) };
  });
