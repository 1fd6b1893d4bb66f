/*
 * Lets the document scroll while the calling component is mounted, undoes this on unmount, and
 * starts each new path or query at the top.
 */
import { useLayoutEffect } from 'react';
import { useLocation } from 'react-router';

const SCROLL_CLASS = 'public-page-scroll';

/** On public pages the document scrolls, not an element as in the signed-in frame. */
export function usePublicPageScroll() {
  const { pathname, search } = useLocation();

  useLayoutEffect(() => {
    const before = history.scrollRestoration;
    const elements = [document.documentElement, document.body, document.getElementById('root')];
    // Otherwise the browser could restore an old position on back and forward, against the scroll
    // to the top below.
    history.scrollRestoration = 'manual';
    for (const element of elements) element?.classList.add(SCROLL_CLASS);
    return () => {
      history.scrollRestoration = before;
      for (const element of elements) element?.classList.remove(SCROLL_CLASS);
    };
  }, []);

  useLayoutEffect(() => {
    window.scrollTo(0, 0);
  }, [pathname, search]);
}
