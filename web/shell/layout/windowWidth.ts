import { useAppSelector } from '../../core/store/hooks';
import { selectIsLibraryCollapsed } from '../../core/ui/uiSelectors';
import { useIsWindowUpTo } from '../../kit/screen/windowWidth';

/**
 * - phone: one column with a bar at its foot
 * - small: a narrow sidebar; the library and what stands at the right open as drawers
 * - narrow: the same sidebar, with a panel at the right
 * - wide: everything side by side
 */
type WidthClass = 'phone' | 'small' | 'narrow' | 'wide';

export function useWidthClass(): WidthClass {
  const isPhone = useIsWindowUpTo('phone');
  const isSmall = useIsWindowUpTo('drawers');
  const isNarrow = useIsWindowUpTo('narrowSidebar');
  if (isPhone) return 'phone';
  if (isSmall) return 'small';
  return isNarrow ? 'narrow' : 'wide';
}

export const hasDrawers = (width: WidthClass) => width === 'phone' || width === 'small';

/** Whether the sidebar shows labels beside its icons. */
export function useIsSidebarOpen() {
  const isCollapsed = useAppSelector(selectIsLibraryCollapsed);
  return useWidthClass() === 'wide' && !isCollapsed;
}
