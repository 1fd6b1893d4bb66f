import { createContext, useContext, type ReactNode } from 'react';

/** Whether a row shows more than its most important parts; long lists decide that for each row. */
export const AreDetailsShown = createContext(true);

/** For the less important parts of a row: long lists render them in a second step, to keep fast scrolling smooth. */
export const Later = ({ children }: { children: ReactNode }) => useContext(AreDetailsShown) && children;
