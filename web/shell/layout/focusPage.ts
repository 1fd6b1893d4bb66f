import { useEffect, useRef } from 'react';
import { NavigationType, useLocation, useNavigationType } from 'react-router';
import { ANCHORS } from '../../core/anchors';
import { findHeading } from '../../kit/screen/findHeading';

/** Puts the keyboard at the beginning of the page, also while that is still on its way. */
export function focusPage() {
  const start = findHeading() ?? document.getElementById(ANCHORS.mainScrollContainer);
  if (!start) return;
  start.tabIndex = -1;
  start.focus({ preventScroll: true });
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
      const heading = findHeading();
      if (!heading) return undefined;
      heading.focus({ preventScroll: true });
      return clearInterval(timer);
    };
    const timer = setInterval(look, LOOK_AGAIN_MS);
    return () => clearInterval(timer);
  }, [pathname, isFollowed]);
}
