import { createContext, useContext, type ReactNode } from 'react';

/** A long list tells each row whether there is time for more than what the eye looks for first. */
export const IsTimeForAll = createContext(true);

/** For what the eye can wait for in rows that come by the dozen while a long list scrolls. */
export const Later = ({ children }: { children: ReactNode }) => useContext(IsTimeForAll) && children;
