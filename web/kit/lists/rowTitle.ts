import { createContext } from 'react';

/** The title above a row of cards. Screen readers announce it as the row's name. */
export const RowTitle = createContext<string | undefined>(undefined);
