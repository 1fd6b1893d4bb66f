import { useEffect, useEffectEvent } from 'react';

/** A window that is shown again fires two events, `visibilitychange` and `focus`: the second one is ignored. */
const ONE_RETURN_MS = 1000;

/** Calls `onReturn` when the user comes back to this window, for data that others may have changed meanwhile. */
export function useWindowReturn(onReturn: () => void): void {
  const notify = useEffectEvent(onReturn);
  useEffect(() => {
    const stop = new AbortController();
    const { signal } = stop;
    let notifiedAt = -Infinity;
    const handleReturn = () => {
      if (document.hidden || performance.now() - notifiedAt < ONE_RETURN_MS) return;
      notifiedAt = performance.now();
      notify();
    };
    document.addEventListener('visibilitychange', handleReturn, { signal });
    addEventListener('focus', handleReturn, { signal });
    return () => stop.abort();
  }, []);
}
