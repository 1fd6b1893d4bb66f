import { useEffect, useState, type RefObject } from 'react';
import { ANCHORS } from '../../../core/pages/anchors';

/**
 * Whether the sticky header after `mark` is stuck, `top` pixels below the upper edge of the page. An
 * `IntersectionObserver` needs no layout on every scroll event. Its large bottom margin makes everything below the view
 * count as visible. Otherwise it would miss a fast scroll that moves the mark from below the view to above it.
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
