import { useMemo, useSyncExternalStore } from 'react';

/** What the browser reports; it only knows whether there is any network at all. */
export const isOffline = () => globalThis.navigator?.onLine === false;

function watchNetwork(report: () => void) {
  addEventListener('online', report);
  addEventListener('offline', report);
  return () => {
    removeEventListener('online', report);
    removeEventListener('offline', report);
  };
}

export function useIsOffline() {
  const isOfflineNow = useSyncExternalStore(watchNetwork, isOffline);
  return useMemo(() => ({ isOnline: !isOfflineNow, isOffline: isOfflineNow }), [isOfflineNow]);
}
