import { useAppSelector } from '../../core/store/hooks';
import { selectIsLibraryCollapsed } from '../../core/ui/uiSelectors';
import { useIsWindowUpTo } from '../../kit/screen/windowWidth';

/**
 * - phone: one column, with a menu at the bottom
 * - small: a narrow sidebar; the library and the right panel open as drawers
 * - narrow: a narrow sidebar and the right panel
 * - wide: a sidebar with labels and the library, and the right panel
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
