import { useMemo, useSyncExternalStore } from 'react';

/** What the browser reports; it only knows whether there is any network at all. */
export const isOffline = () => globalThis.navigator?.onLine === false;

function watchNetwork(report: () => void) {
  const stop = new AbortController();
  addEventListener('online', report, { signal: stop.signal });
  addEventListener('offline', report, { signal: stop.signal });
  return () => stop.abort();
}

export function useIsOffline() {
  const isOfflineNow = useSyncExternalStore(watchNetwork, isOffline);
  return useMemo(() => ({ isOnline: !isOfflineNow, isOffline: isOfflineNow }), [isOfflineNow]);
}
