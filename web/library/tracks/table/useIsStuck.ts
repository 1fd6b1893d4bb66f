import { useEffect, useState, type RefObject } from 'react';
import { ANCHORS } from '../../../core/pages/anchors';

/**
 * Whether the page has scrolled so far that a header which stood at `mark` sticks `top` pixels below the page's
 * upper edge. The browser tells it by itself; asking for places at every scroll would lay out the page each time.
 * What is still to come counts as in view: a mark may pass from below to above in one jump.
 */
export function useIsStuck(mark: RefObject<HTMLElement | null>, top: number) {
  const [isStuck, setIsStuck] = useState(false);
  useEffect(() => {
    if (!mark.current) return;
    const observer = new IntersectionObserver(
      ([entry]) =>
        setIsStuck(Boolean(entry?.rootBounds && entry.boundingClientRect.top < entry.rootBounds.top)),
      {
        root: mark.current.closest(`#${ANCHORS.mainScrollContainer}`),
        rootMargin: `-${top}px 0px 1000000px`,
      },
    );
    observer.observe(mark.current);
    return () => observer.disconnect();
  }, [mark, top]);
  return isStuck;
}
