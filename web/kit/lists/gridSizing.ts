import { useLayoutEffect, useState, type RefObject } from 'react';
import { ANCHOR_CLASSES, ANCHORS } from '../../core/pages/anchors';
import { isWindowUpTo } from '../screen/windowWidth';
import { getGridWidthCorrection, isLayoutAnimating, onLayoutAnimationEnd } from './layoutSignal';

/** Phones have no sidebar. Gap and frame included. */
function sidebarWidth() {
  if (isWindowUpTo('phone')) return 0;
  return isWindowUpTo('narrowSidebar') ? 93 : 258;
}

/**
 * The width that the element would have if the page had all the room beside the sidebar. Columns counted
 * by it stay as many as they are when the right-hand panel opens.
 */
export function getAvailableGridWidth(element: HTMLElement | null, width = 0): number {
  const measured = width > 0 ? width : (element?.getBoundingClientRect().width ?? 0);
  const layout = document.getElementById(ANCHORS.appLayoutGroup)?.clientWidth ?? 0;
  const page = element?.closest(`#${ANCHORS.center}`)?.clientWidth ?? 0;
  if (element && layout > 0 && page > 0) {
    const sides = page - (element.clientWidth || Math.round(measured));
    const available = layout - sidebarWidth() - Math.max(0, sides);
    if (available > 0) return available;
  }
  const corrected = measured - getGridWidthCorrection();
  return corrected > 0 ? corrected : measured;
}

/** Calls `measure` when the element has another size, and only once when a side panel moves. */
export function watchGridSize(element: Element, measure: () => void): () => void {
  const observer = new ResizeObserver(() => {
    if (!isLayoutAnimating()) measure();
  });
  observer.observe(element);
  const unsubscribe = onLayoutAnimationEnd(measure);
  return () => {
    observer.disconnect();
    unsubscribe();
  };
}

/** How many columns the card grid inside the container has; null until it is laid out. */
export function useGridColumnCount(container: RefObject<HTMLElement | null>, enabled: boolean) {
  const [count, setCount] = useState<number | null>(null);
  useLayoutEffect(() => {
    const grid = container.current?.querySelector(`.${ANCHOR_CLASSES.playlistGrid}`);
    if (!enabled || !grid) return;
    const read = () => {
      const columns = getComputedStyle(grid).gridTemplateColumns;
      setCount(columns && columns !== 'none' ? columns.split(' ').length : null);
    };
    read();
    return watchGridSize(grid, read);
  }, [container, enabled]);
  return count;
}
