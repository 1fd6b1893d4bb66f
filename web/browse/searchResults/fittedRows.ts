import { useLayoutEffect, useState, type RefObject } from 'react';
import { TRACK_ROW_INDEX } from '../../core/pages/anchors';

type Room = {
  availableHeight: number;
  rowHeight: number;
  viewportHeight?: number;
  min?: number;
  max?: number;
  fallback?: number;
  /** In pixels. Windows of at least this height show up to `max` rows, lower ones up to `fallback`. */
  densifyMinViewportHeight?: number;
};

export function fitRowCount({
  availableHeight,
  rowHeight,
  viewportHeight = 0,
  min = 4,
  max = 12,
  fallback = 5,
  densifyMinViewportHeight = 1200,
}: Room): number {
  if (!(availableHeight > 0 && rowHeight > 0)) return fallback;
  const most = viewportHeight >= densifyMinViewportHeight ? max : fallback;
  return Math.min(most, Math.max(min, Math.floor(availableHeight / rowHeight)));
}

const ASSUMED_ROW_HEIGHT = 56;
/** Pixels below the list, so that the next section is partly visible. */
const ROOM_BELOW = 100;

/** How many rows of a list fit into the window. */
export function useFittedRowCount(list: RefObject<HTMLElement | null>): number {
  const [count, setCount] = useState(() => fitRowCount({ availableHeight: 0, rowHeight: 0 }));
  useLayoutEffect(() => {
    const element = list.current;
    if (!element) return undefined;
    const measure = () => {
      const row = element.querySelector(`[${TRACK_ROW_INDEX}]`);
      const availableHeight = innerHeight - element.getBoundingClientRect().top - ROOM_BELOW;
      const rowHeight = row?.getBoundingClientRect().height || ASSUMED_ROW_HEIGHT;
      setCount(fitRowCount({ availableHeight, rowHeight, viewportHeight: innerHeight }));
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    addEventListener('resize', measure);
    return () => {
      observer.disconnect();
      removeEventListener('resize', measure);
    };
  }, [list]);
  return count;
}
