import { useReducer } from 'react';

/** How often the second value was called; calling it draws the component anew. */
export const useForceUpdate = () => useReducer((count: number) => count + 1, 0);
