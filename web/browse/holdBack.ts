import { createContext, useCallback, useContext, useEffect, useLayoutEffect, useState } from 'react';

/** Gives back what ends it. */
type Hold = () => () => void;

export const HoldBack = createContext<Hold>(() => () => {});

/** A row that still waits holds back what stands below, which it would push away when it comes. */
export function useHoldBack(isWaiting: boolean) {
  const hold = useContext(HoldBack);
  useLayoutEffect(() => (isWaiting ? hold() : undefined), [isWaiting, hold]);
}

/** The longest that all rows together delay what stands below them. */
const HOLD_MS = 1000;

/**
 * For the page around such rows: whether the tracks below them may show. Shown earlier, they would be pushed away by
 * each row that appears above them.
 */
export function useHeldBack() {
  const [count, setCount] = useState(0);
  const [isFree, setIsFree] = useState(false);
  const hold = useCallback<Hold>(() => {
    setCount(before => before + 1);
    return () => setCount(before => before - 1);
  }, []);
  const [deadline] = useState(() => performance.now() + HOLD_MS);
  useEffect(() => {
    // Rows register only after the first render: 0 rows may mean that none has done so yet.
    const timer = setTimeout(() => setIsFree(true), count > 0 ? deadline - performance.now() : 0);
    return () => clearTimeout(timer);
  }, [count, deadline]);
  return { hold, isFree };
}
