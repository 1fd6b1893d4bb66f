import { useSyncExternalStore, type ReactNode } from 'react';
import { Router } from 'react-router';
import { pageHistory } from './pageHistory';

export function PageRouter({ children }: { children: ReactNode }) {
  const location = useSyncExternalStore(pageHistory.subscribe, pageHistory.getLocation);
  return (
    <Router location={location} navigator={pageHistory}>
      {children}
    </Router>
  );
}
