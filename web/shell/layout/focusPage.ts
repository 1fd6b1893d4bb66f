import { useEffect, useRef } from 'react';
import { NavigationType, useLocation, useNavigationType } from 'react-router';
import { ANCHORS } from '../../core/anchors';

/** Puts the keyboard at the beginning of the page. Gives whether its heading is there. */
export function focusPage(): boolean {
  const page = document.getElementById(ANCHORS.mainScrollContainer);
  const heading = page?.querySelector('h1');
  const start = heading ?? page;
  if (!start) return false;
  start.tabIndex = -1;
  start.focus({ preventScroll: true });
  return Boolean(heading);
}

const TEXT_FIELD = 'input, textarea, [contenteditable]';
const LOOK_AGAIN_MS = 100;
const MOST_LOOKS = 50;

/**
 * Whoever has followed a link goes on in the page that it opened, not among the navigation that was there before.
 * Who types goes on typing, and a page may choose another beginning.
 */
export function useFocusOfNewPage() {
  const { pathname } = useLocation();
  const isFollowed = useNavigationType() === NavigationType.Push;
  const shown = useRef(pathname);
  useEffect(() => {
    if (shown.current === pathname) return undefined;
    shown.current = pathname;
    if (!isFollowed) return undefined;
    const from = document.activeElement;
    let looks = 0;
    const look = () => {
      const now = document.activeElement;
      const isLeft = now === document.body || (now === from && !now?.matches(TEXT_FIELD));
      if (!isLeft || looks > MOST_LOOKS) return clearInterval(timer);
      looks += 1;
      if (document.querySelector(`#${ANCHORS.mainScrollContainer} h1`) && focusPage()) clearInterval(timer);
      return undefined;
    };
    const timer = setInterval(look, LOOK_AGAIN_MS);
    return () => clearInterval(timer);
  }, [pathname, isFollowed]);
}
