import { startTransition, useLayoutEffect, useState, type ReactNode } from 'react';
import { Router, type Navigator } from 'react-router';
import { pageHistory } from '../core/pages/pageHistory';
import { isPublicRoute } from '../core/pages/routes';
import { leavePage } from '../core/pages/unsavedWork';

/**
 * Frequent updates, such as playback progress, can delay a transition for seconds. After this time the page renders
 * without one.
 */
const MAX_TRANSITION_MS = 50;

/**
 * Links ask the user before unsaved changes are lost. Redirects to the sign-in page use `pageHistory` and don't ask.
 */
const navigator: Navigator = {
  ...pageHistory,
  push: (to, state) => leavePage(() => pageHistory.push(to, state)),
};

/** Renders the next page in a transition, so that the current one stays responsive. */
export function PageRouter({ children }: { children: ReactNode }) {
  const [location, setLocation] = useState(pageHistory.getLocation);
  useLayoutEffect(() => {
    let timer = 0;
    let last = pageHistory.getLocation();
    const follow = () => {
      const next = pageHistory.getLocation();
      // Public pages have nothing that has to stay responsive.
      const isFromPublicPage = isPublicRoute(last.pathname);
      last = next;
      clearTimeout(timer);
      if (isFromPublicPage) return setLocation(next);
      startTransition(() => setLocation(next));
      timer = window.setTimeout(() => setLocation(next), MAX_TRANSITION_MS);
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
