/*
 * Dispatches `reloadStaleZones` on mount, every 30 seconds, on focus and when the page becomes
 * visible. All of these go through `renew`, and the cleanup removes the timer and both listeners.
 */
import { useEffect } from 'react';
import { useAppDispatch } from '../../core/store/hooks';
import { reloadStaleZones } from '../../core/zones/zonesOperations';

const INTERVAL_MS = 30_000;

/** Reloads zones and locations regularly while the page is visible. */
export function useZonesReload(): void {
  const dispatch = useAppDispatch();
  useEffect(() => {
    // 'visibilitychange' also fires when the page gets hidden, so the check is needed for more
    // than the timer.
    const renew = () => document.visibilityState !== 'hidden' && dispatch(reloadStaleZones());
    renew();
    const timer = setInterval(renew, INTERVAL_MS);
    addEventListener('focus', renew);
    document.addEventListener('visibilitychange', renew);
    return () => {
      clearInterval(timer);
      removeEventListener('focus', renew);
      document.removeEventListener('visibilitychange', renew);
    };
  }, [dispatch]);
}
