import { useReducer } from 'react';

/** Returns a counter, and a function that increments it and so re-renders the component. */
export const useForceUpdate = () => useReducer((count: number) => count + 1, 0);
