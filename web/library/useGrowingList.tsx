import { useEffect, useRef, useState, type RefObject } from 'react';

const STEP = 60;

/**
 * Cards take long to draw, and a library may have a thousand: the list grows as the reader comes near its
 * end, where `end` stands. `scroller` is what scrolls it.
 */
export function useGrowingList<T>(items: readonly T[], scroller: RefObject<HTMLElement | null> | undefined) {
  const [count, setCount] = useState(STEP);
  // After a search that found little, it begins again.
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
