import { useEffect, useState } from 'react';
import { useIsMobile } from '../../kit/screen/windowWidth';

/** On phones the top bar moves out of view when the user scrolls down, and returns when they scroll up. */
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
      // Ignores menus, dialogs and drawers: the page behind them doesn't scroll.
      if (!(scrolled instanceof Element) || scrolled.closest('[role="menu"], [role="dialog"]')) return;
      const { scrollTop, scrollWidth, clientWidth, scrollHeight, clientHeight } = scrolled;
      // Ignores rows of cards that only scroll sideways.
      if (scrollWidth > clientWidth && scrollHeight <= clientHeight) return;
      const next = scrollTop <= 0 ? 0 : Math.min(navbarHeight, Math.max(0, latest + scrollTop - reference));
      reference = Math.max(0, scrollTop);
      if (next === latest) return;
      latest = next;
      frame ||= requestAnimationFrame(publish);
    };
    /** Shows the hidden bar when the Tab key moves the focus into it. */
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
