import { useSyncExternalStore, type ReactNode } from 'react';
import { Router } from 'react-router';
import { pageHistory } from './pageHistory';

/** For tests: the page's own address, which operations change as well. */
export const TestRouter = ({ children }: { children: ReactNode }) => (
  <Router
    location={useSyncExternalStore(pageHistory.subscribe, pageHistory.getLocation)}
    navigator={pageHistory}
  >
    {children}
  </Router>
);
