import { useSyncExternalStore, type ReactNode } from 'react';
import { Router } from 'react-router';
import { pageHistory } from './pageHistory';

/** For tests: a router for `pageHistory`, which operations also use. */
export const TestRouter = ({ children }: { children: ReactNode }) => (
  <Router
    location={useSyncExternalStore(pageHistory.subscribe, pageHistory.getLocation)}
    navigator={pageHistory}
  >
    {children}
  </Router>
);
