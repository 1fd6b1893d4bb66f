/*
 * Re-renders a component with the new numbers when the window is resized.
 */
import { useSyncExternalStore } from 'react';

export function useWindowSize() {
  // Snapshots are plain numbers because React compares them by identity; a new object each time
  // would never settle.
  const width = useSyncExternalStore(watchResize, () => innerWidth);
  const height = useSyncExternalStore(watchResize, () => innerHeight);
  return { width, height };
}

export function watchResize(report: () => void) {
  addEventListener('resize', report);
  return () => removeEventListener('resize', report);
}
