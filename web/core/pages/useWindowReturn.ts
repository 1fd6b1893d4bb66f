import { useEffect, useEffectEvent } from 'react';

/** A window that is shown again also gets the focus. */
const ONE_RETURN_MS = 1000;

/** For what others may have changed while nobody looked at this window. */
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
