import { createContext, useCallback, useContext, useEffect, useLayoutEffect, useState } from 'react';

/** A row calls this when it starts loading, and the returned function when it has finished. */
type Delay = () => () => void;

export const DelayContent = createContext<Delay>(() => () => {});

/** For rows: while a row is loading, the content below it stays hidden. Otherwise the loaded row would push it down. */
export function useDelayContentBelow(isLoading: boolean) {
  const delay = useContext(DelayContent);
  useLayoutEffect(() => (isLoading ? delay() : undefined), [isLoading, delay]);
}

/** After this time the content appears, even if rows are still loading. */
const MAX_DELAY_MS = 1000;

/** For the page that contains the rows: whether to show the content below them. Once shown, the content stays. */
export function useDelayedContent() {
  const [loadingRows, setLoadingRows] = useState(0);
  const [isShown, setIsShown] = useState(false);
  const [deadline] = useState(() => performance.now() + MAX_DELAY_MS);
  const delay = useCallback<Delay>(() => {
    setLoadingRows(before => before + 1);
    return () => setLoadingRows(before => before - 1);
  }, []);
  useEffect(() => {
    // In the first render `loadingRows` is 0 even if rows are loading. So the content always waits for a timer, which
    // the next render can cancel.
    const timer = setTimeout(() => setIsShown(true), loadingRows > 0 ? deadline - performance.now() : 0);
    return () => clearTimeout(timer);
  }, [loadingRows, deadline]);
  return { delay, isShown };
}
