import { useEffect, useState } from 'react';
import { useIsMobile } from '../../kit/screen/windowWidth';

/** On phones the top bar leaves with the page and comes back with it, whatever scrolls. */
export function useHideOnScroll(height = 56) {
  const navbarHeight = Math.max(0, height);
  const isMobile = useIsMobile();
  const [hidden, setHidden] = useState(0);

  useEffect(() => {
    if (!isMobile) return;
    let latest = 0;
    let reference = 0;
    let frame = 0;
    const publish = () => {
      frame = 0;
      setHidden(latest);
    };
    const follow = ({ target }: Event) => {
      const scrolled = target instanceof Document ? target.documentElement : target;
      // A long menu, dialog or drawer moves over a page that stands still.
      if (!(scrolled instanceof Element) || scrolled.closest('[role="menu"], [role="dialog"]')) return;
      const { scrollTop, scrollWidth, clientWidth, scrollHeight, clientHeight } = scrolled;
      // A row of cards moves sideways only.
      if (scrollWidth > clientWidth && scrollHeight <= clientHeight) return;
      const next = scrollTop <= 0 ? 0 : Math.min(navbarHeight, Math.max(0, latest + scrollTop - reference));
      reference = Math.max(0, scrollTop);
      if (next === latest) return;
      latest = next;
      frame ||= requestAnimationFrame(publish);
    };
    /** The keyboard also leads into a bar that has left. */
    const comeBack = ({ target }: FocusEvent) => {
      if (!(target instanceof Element) || !target.matches('.top-bar :focus-visible')) return;
      latest = 0;
      publish();
    };
    addEventListener('focusin', comeBack);
    addEventListener('scroll', follow, { capture: true, passive: true });
    return () => {
      removeEventListener('focusin', comeBack);
      removeEventListener('scroll', follow, { capture: true });
      cancelAnimationFrame(frame);
      setHidden(0);
    };
  }, [isMobile, navbarHeight]);

  const hiddenPx = isMobile ? Math.min(hidden, navbarHeight) : 0;
  return { isVisible: hiddenPx < navbarHeight, isMobile, hiddenPx, navbarHeight };
}
