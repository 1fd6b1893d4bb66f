import { useSyncExternalStore } from 'react';
import { useAppSelector } from '../../core/hooks';
import { selectIsLibraryCollapsed } from '../../core/ui/uiSelectors';
import { isMobileViewport } from '../../kit/base/screen/mediaQueries';

/**
 * - phone: one column with a bar at its foot
 * - small: a narrow sidebar; the library and what stands at the right open as drawers
 * - narrow: the same sidebar, with a panel at the right
 * - wide: everything side by side
 */
export type WidthClass = 'phone' | 'small' | 'narrow' | 'wide';

function readWidthClass(): WidthClass {
  if (isMobileViewport()) return 'phone';
  if (innerWidth <= 900) return 'small';
  return innerWidth < 950 ? 'narrow' : 'wide';
}

function watchWidth(report: () => void) {
  addEventListener('resize', report);
  return () => removeEventListener('resize', report);
}

export const useWidthClass = () => useSyncExternalStore(watchWidth, readWidthClass);

export const hasDrawers = (width: WidthClass) => width === 'phone' || width === 'small';

/** Whether the sidebar shows labels beside its icons. */
export function useIsSidebarOpen() {
  const isCollapsed = useAppSelector(selectIsLibraryCollapsed);
  return useWidthClass() === 'wide' && !isCollapsed;
}
