import { useEffect, useState } from 'react';

const PATIENCE_MS = 15_000;
const LOOK_AGAIN_MS = 5_000;

const answers = (address: string, signal: AbortSignal) =>
  fetch(address, { method: 'HEAD', mode: 'no-cors', credentials: 'omit', cache: 'no-store', signal }).then(
    () => true,
    () => false,
  );

/**
 * A frame whose page can't be reached shows the browser's own words and tells nobody. Looks again until
 * the address answers.
 */
export function useReach(address: string) {
  const [lostAddress, setLostAddress] = useState<string>();
  const [tries, setTries] = useState(0);

  useEffect(() => {
    const stop = new AbortController();
    let timer: ReturnType<typeof setTimeout>;
    const look = async () => {
      const isReached = await answers(
        address,
        AbortSignal.any([stop.signal, AbortSignal.timeout(PATIENCE_MS)]),
      );
      if (stop.signal.aborted) return;
      setLostAddress(isReached ? undefined : address);
      if (!isReached) timer = setTimeout(look, LOOK_AGAIN_MS);
    };
    void look();
    return () => {
      stop.abort();
      clearTimeout(timer);
    };
  }, [address, tries]);

  return { isOutOfReach: lostAddress === address, lookNow: () => setTries(tries + 1) };
}
