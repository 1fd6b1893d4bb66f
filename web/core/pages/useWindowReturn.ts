import { useEffect, useEffectEvent } from 'react';

/** A window that is shown again also gets the focus. */
const ONE_RETURN_MS = 1000;

/** For what others may have changed while nobody looked at this window. */
export function useWindowReturn(onReturn: () => void): void {
  const tell = useEffectEvent(onReturn);
  useEffect(() => {
    const stop = new AbortController();
    const { signal } = stop;
    let toldAt = -Infinity;
    const notice = () => {
      if (document.hidden || performance.now() - toldAt < ONE_RETURN_MS) return;
      toldAt = performance.now();
      tell();
    };
    document.addEventListener('visibilitychange', notice, { signal });
    addEventListener('focus', notice, { signal });
    return () => stop.abort();
  }, []);
}
