import { createContext, useContext, useDeferredValue, useState, type ReactNode } from 'react';

/** Tells rows that the list scrolls past them too fast for anybody to read them. */
export const FlyingByContext = createContext(false);

/**
 * Draws its content a moment after what is around it, as soon as there is time. For what the eye can wait for
 * in rows that come by the dozen while a long list scrolls.
 */
export function Later({ children }: { children: ReactNode }) {
  const isDue = useDeferredValue(!useContext(FlyingByContext), false);
  const [isDrawn, setIsDrawn] = useState(false);
  if (isDue && !isDrawn) setIsDrawn(true);
  return isDrawn && children;
}
