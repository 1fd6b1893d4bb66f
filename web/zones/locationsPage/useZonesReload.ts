import { useEffect } from 'react';
import { useAppDispatch } from '../../core/store/hooks';
import { reloadStaleZones } from '../../core/zones/zonesOperations';

const INTERVAL_MS = 30_000;

/** Keeps the zones, and with them the locations, as they are at the service while the page is seen. */
export function useZonesReload(): void {
  const dispatch = useAppDispatch();
  useEffect(() => {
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
