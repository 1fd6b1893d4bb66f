import { useEffect, useState } from 'react';
import { canReach } from '../../core/service/canReach';
import { PATIENCE_MS } from '../../core/service/patience';

const LOOK_AGAIN_MS = 5_000;

/**
 * A frame whose page can't be reached shows the browser's own words and tells nobody. Looks again until
 * the address answers.
 */
export function useReach(address: string) {
  const [lostAddress, setLostAddress] = useState<string>();
  const [tries, setTries] = useState(0);

  useEffect(() => {
    let isWanted = true;
    let timer: ReturnType<typeof setTimeout>;
    const look = async () => {
      const isReached = await canReach(address, PATIENCE_MS.accountPage);
      if (!isWanted) return;
      setLostAddress(isReached ? undefined : address);
      if (!isReached) timer = setTimeout(look, LOOK_AGAIN_MS);
    };
    void look();
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [address, tries]);

  return { isOutOfReach: lostAddress === address, lookNow: () => setTries(tries + 1) };
}
