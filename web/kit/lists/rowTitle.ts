import { createContext } from 'react';

/** What stands over a row of cards, and so names it for screen readers. */
export const RowTitle = createContext<string | undefined>(undefined);
