import { useDeferredValue, type ReactNode } from 'react';

/**
 * Draws its content a moment after what is around it, as soon as there is time. For what the eye can wait for
 * in rows that come by the dozen while a long list scrolls.
 */
export const Later = ({ children }: { children: ReactNode }) => useDeferredValue(true, false) && children;
