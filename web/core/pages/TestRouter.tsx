import { useSyncExternalStore, type ReactNode } from 'react';
import { Router } from 'react-router';
import { pageHistory } from './pageHistory';

/** A router for tests. Like the application's, it also renders the pages that operations open with `pageHistory`. */
export const TestRouter = ({ children }: { children: ReactNode }) => (
  <Router
    location={useSyncExternalStore(pageHistory.subscribe, pageHistory.getLocation)}
    navigator={pageHistory}
  >
    {children}
  </Router>
);
