import { useEffect, useRef, useState, type RefObject } from 'react';

const STEP = 60;

/**
 * Renders a long list in steps, because a library may have a thousand cards. The caller renders `end` after the cards:
 * when the user scrolls near it, more cards follow.
 */
export function useGrowingList<T>(items: readonly T[], scroller: RefObject<HTMLElement | null> | undefined) {
  const [count, setCount] = useState(STEP);
  // Also reduces `count` when a search shortens the list: otherwise the whole list would render at once afterwards.
  if (count > STEP && items.length <= count - STEP) setCount(Math.max(STEP, items.length));
  const hasMore = count < items.length;
  const end = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!hasMore || !end.current) return;
    const observer = new IntersectionObserver(
      entries => entries.some(({ isIntersecting }) => isIntersecting) && setCount(count + STEP),
      { root: scroller?.current, rootMargin: '1000px 0px' },
    );
    observer.observe(end.current);
    return () => observer.disconnect();
  }, [hasMore, count, scroller]);
  return { shown: hasMore ? items.slice(0, count) : items, end: hasMore && <div ref={end} /> };
}
