import { useEffect, useSyncExternalStore, type ReactNode } from 'react';
import { getRecordId } from '../core/auth/userRules';
import { fetchGenresTypes, fetchMoodsTypes, fetchSubBusinessTypes } from '../core/enums/enumsOperations';
import { pageHistory } from '../core/pages/pageHistory';
import { isPublicRoute } from '../core/pages/routes';
import { useIsOffline } from '../core/service/network';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { Spinner } from '../kit/waiting/Spinner';
import type { RootState } from '../core/store/rootState';

const ENUMS_DELAY_MS = 500;

/** Whether the store has zones of this user, maybe persisted ones. */
function hasOwnZones({ auth, zones }: RootState) {
  const userId = getRecordId(auth.user);
  return Boolean(userId) && zones.zones.length > 0 && (zones.ownerUserId ?? userId) === userId;
}

/** Covers the page with a spinner while the user is loading, unless the store has their zones. */
export function SessionGate({ children }: { children: ReactNode }) {
  const { pathname } = useSyncExternalStore(pageHistory.subscribe, pageHistory.getLocation);
  const isPublic = isPublicRoute(pathname);
  const isSigningOut = useAppSelector(state => state.auth.loggingOut);
  const isWaiting = useAppSelector(state => state.auth.requesting && !hasOwnZones(state));
  const isReady = useAppSelector(state => state.auth.user !== null) && !isWaiting;
  useEnums(isReady);

  if (isSigningOut && !isPublic) return <Spinner loading />;
  return <Spinner loading={isWaiting && !isPublic}>{children}</Spinner>;
}

/** Loads lists that many pages use, after the requests of the first page. */
function useEnums(isReady: boolean) {
  const dispatch = useAppDispatch();
  const isOffline = useIsOffline();
  useEffect(() => {
    if (!isReady || isOffline) return;
    const timer = setTimeout(() => {
      void dispatch(fetchMoodsTypes());
      void dispatch(fetchSubBusinessTypes());
      void dispatch(fetchGenresTypes());
    }, ENUMS_DELAY_MS);
    return () => clearTimeout(timer);
  }, [dispatch, isReady, isOffline]);
}
