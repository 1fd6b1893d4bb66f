import { createContext, useCallback, useContext, useEffect, useLayoutEffect, useState } from 'react';

/** Gives back what ends it. */
type Hold = () => () => void;

export const HoldBack = createContext<Hold>(() => () => {});

/** A row that still waits holds back what stands below, which it would push away when it comes. */
export function useHoldBack(isWaiting: boolean) {
  const hold = useContext(HoldBack);
  useLayoutEffect(() => (isWaiting ? hold() : undefined), [isWaiting, hold]);
}

const HOLD_MS = 1000;

/** For the page around such rows: whether the rest may show. It stays from then on. */
export function useHeldBack() {
  const [count, setCount] = useState(0);
  const [isFree, setIsFree] = useState(false);
  const hold = useCallback<Hold>(() => {
    setCount(before => before + 1);
    return () => setCount(before => before - 1);
  }, []);
  useEffect(() => {
    const timer = setTimeout(() => setIsFree(true), count > 0 ? HOLD_MS : 0);
    return () => clearTimeout(timer);
  }, [count]);
  return { hold, isFree };
}
