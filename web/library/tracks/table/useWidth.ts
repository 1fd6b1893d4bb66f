import { useEffect, useState, type RefObject } from 'react';

/** Returns the element's width in whole pixels, or 0 until it is known. */
export function useWidth(element: RefObject<HTMLElement | null>, isNeeded = true) {
  const [width, setWidth] = useState(0);
  useEffect(() => {
    if (!element.current || !isNeeded) return;
    const observer = new ResizeObserver(([entry]) => setWidth(Math.round(entry?.contentRect.width ?? 0)));
    observer.observe(element.current);
    return () => observer.disconnect();
  }, [element, isNeeded]);
  return width;
}
