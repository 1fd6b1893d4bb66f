import { startTransition, useLayoutEffect, useState, type ReactNode } from 'react';
import { Router, type Navigator } from 'react-router';
import { pageHistory } from '../core/pages/pageHistory';
import { isPublicRoute } from '../core/pages/routes';
import { leavePage } from '../core/pages/unsavedWork';

/** What moves all the time, like the time line of a track, could hold the next page up for seconds. */
const LATEST_MS = 50;

/** For presses; whoever has lost their session is sent to the sign-in page unasked. */
const navigator: Navigator = {
  ...pageHistory,
  push: (to, state) => leavePage(() => pageHistory.push(to, state)),
};

/** Prepares the next page between two frames, so that nothing on the screen stands still. */
export function PageRouter({ children }: { children: ReactNode }) {
  const [location, setLocation] = useState(pageHistory.getLocation);
  useLayoutEffect(() => {
    let timer = 0;
    let last = pageHistory.getLocation();
    const follow = () => {
      const next = pageHistory.getLocation();
      // Whoever signs in only waits.
      const isHurried = isPublicRoute(last.pathname);
      last = next;
      clearTimeout(timer);
      if (isHurried) return setLocation(next);
      startTransition(() => setLocation(next));
      timer = window.setTimeout(() => setLocation(next), LATEST_MS);
    };
    follow();
    const unsubscribe = pageHistory.subscribe(follow);
    return () => {
      clearTimeout(timer);
      unsubscribe();
    };
  }, []);
  return (
    <Router location={location} navigationType={pageHistory.getNavigationType()} navigator={navigator}>
      {children}
    </Router>
  );
}
