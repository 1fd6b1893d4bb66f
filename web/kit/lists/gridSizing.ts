import { useLayoutEffect, useState, type RefObject } from 'react';
import { ANCHOR_CLASSES, ANCHORS } from '../../core/pages/anchors';
import { isWindowUpTo } from '../screen/windowWidth';
import { getGridWidthCorrection, isLayoutAnimating, onLayoutAnimationEnd } from './layoutSignal';

/** In pixels, including the gap beside the sidebar. Phones have no sidebar. */
function sidebarWidth() {
  if (isWindowUpTo('phone')) return 0;
  return isWindowUpTo('narrowSidebar') ? 93 : 258;
}

/**
 * Returns the width that the element would have with a closed right panel and a sidebar of the default width. Grids
 * choose their number of columns by this width, so that the number stays the same when a panel opens or closes.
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

/**
 * Calls `measure` when the size of the element changes, but only once while a side panel opens or closes: at the end.
 */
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
