import { useEffect } from 'react';
import { selectUserId } from '../../core/auth/authSelectors';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import type { AppThunk } from '../../core/storeTypes';
import { fetchUserZones } from '../../core/zones/zonesOperations';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';

const INTERVAL_MS = 30_000;
/** Whoever changes between two windows doesn't ask each time. */
const FOCUS_PAUSE_MS = 20_000;

/** Keeps the zones, and with them the locations, as they are at the service while the page is seen. */
export function useZonesReload(): void {
  const dispatch = useAppDispatch();
  useFirstReload();
  useEffect(() => {
    const reload = () => void dispatch(fetchUserZones());
    let timer: ReturnType<typeof setInterval> | undefined;
    let lastFocus = -Infinity;
    const isHidden = () => document.visibilityState === 'hidden';

    const startInterval = () => {
      clearInterval(timer);
      if (!isHidden()) timer = setInterval(reload, INTERVAL_MS);
    };
    const noteFocus = () => {
      if (isHidden() || Date.now() - lastFocus < FOCUS_PAUSE_MS) return;
      lastFocus = Date.now();
      reload();
    };
    const noteVisibility = () => {
      startInterval();
      noteFocus();
    };
    startInterval();
    addEventListener('focus', noteFocus);
    document.addEventListener('visibilitychange', noteVisibility);
    return () => {
      clearInterval(timer);
      removeEventListener('focus', noteFocus);
      document.removeEventListener('visibilitychange', noteVisibility);
    };
  }, [dispatch]);
}

/** The service marks zones that fell silent when it is asked to; once for each user will do. */
let markedForUserId: string | null = null;

/** The form of a location leaves nothing of the list behind. */
const reloadWhenEmpty = (): AppThunk => (dispatch, getState) => {
  const { locations, zones } = getState();
  const isUnderWay = zones.loading || locations.loads.locations?.awaited;
  if (locations.locations.length === 0 && !isUnderWay) void dispatch(fetchUserZones());
};

function useFirstReload() {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectUserId);
  const isReady = useAppSelector(state => Boolean(selectCurrentZone(state) && state.auth.user?.zones));
  useEffect(() => {
    if (isReady && userId && userId !== markedForUserId) {
      markedForUserId = userId;
      void dispatch(fetchUserZones({ isZoneNewlyInactive: true }));
    } else {
      dispatch(reloadWhenEmpty());
    }
  }, [dispatch, isReady, userId]);
}
