import { useLayoutEffect, useRef } from 'react';
import { usePanelRef, type LayoutChangedMeta, type PanelSize } from 'react-resizable-panels';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { mainStore } from '../../core/mainStore';
import { uiActions } from '../../core/ui/uiActions';
import { selectIsLibraryCollapsed } from '../../core/ui/uiSelectors';
import {
  isLayoutAnimating,
  setGridWidthCorrection,
  setLayoutAnimating,
} from '../../kit/base/lists/layoutSignal';
import { closeRightPanel } from '../../playback/rightPanel/closeRightPanel';
import { selectRightSection } from './RightPanel';
import { hasDrawers, useWidthClass, type WidthClass } from './windowWidth';

export const SIDEBAR = { narrow: 85, normal: 250, widest: 400 };
/** The sidebar counts as open above it. */
const OPEN_ABOVE = 120;
const GAP = 8;
const RIGHT_SHARE = 23;
/** Outlasts the transition of the style sheet. */
const ANIMATION_MS = 370;
const ANIMATION_CLASSES = ['is-toggling', 'is-library-animating'];

type Shown = { width: WidthClass; isCollapsed: boolean; isRightOpen: boolean };

/** A panel that isn't laid out yet refuses; it starts with its default size. */
function attempt<T>(work: () => T): T | undefined {
  try {
    return work();
  } catch {
    return undefined;
  }
}

/** The panels wear the mark of a drag also for some frames after they are first drawn. */
const isDragged = (group: HTMLElement) => group.matches('[data-resizing]:active');

/** The search stands above the page's left edge. */
const alignTopBar = (group: HTMLElement, sidebarWidth: number) =>
  group.parentElement?.style.setProperty('--sidebar-width', `${sidebarWidth}px`);

/** Keeps the panels beside the page and the store's flags for them together, whichever changes. */
export function usePanels() {
  const dispatch = useAppDispatch();
  const width = useWidthClass();
  const isLibraryCollapsed = useAppSelector(selectIsLibraryCollapsed);
  const hasRightSection = useAppSelector(selectRightSection) !== null;
  const isCollapsed = isLibraryCollapsed || width !== 'wide';
  const isRightOpen = hasRightSection && !hasDrawers(width);

  const group = useRef<HTMLDivElement>(null);
  const left = usePanelRef();
  const right = usePanelRef();
  const shown = useRef<Shown>(null);
  /** As the user left them. The gap counts as part of the panel at the right; 0 is not known yet. */
  const widths = useRef({ library: SIDEBAR.normal, right: 0 });

  // Between the drawers' widths and the full sidebar an open library would be squeezed into the narrow one.
  useLayoutEffect(() => {
    if (width === 'narrow' && !isLibraryCollapsed) dispatch(uiActions.collapseLibrary());
  }, [dispatch, width, isLibraryCollapsed]);

  useLayoutEffect(() => {
    const element = group.current;
    const before = shown.current;
    shown.current = { width, isCollapsed, isRightOpen };
    if (!element || width === 'phone') {
      setGridWidthCorrection(0);
      return;
    }
    const [leftNow = 0, rightNow = 0] = [left, right].map(({ current }) =>
      attempt(() => current?.getSize().inPixels),
    );
    // While the window changes, the panels still have their shares of the old one.
    const isSettled = before?.width === width;
    if (isSettled && isCollapsed && leftNow > OPEN_ABOVE) widths.current.library = leftNow;
    if (isSettled && !isRightOpen && rightNow > 0) widths.current.right = rightNow + GAP;

    const libraryWidth = widths.current.library;
    const panelsWidth = element.clientWidth - 2 * GAP;
    const rightWidth = widths.current.right || Math.round((panelsWidth * RIGHT_SHARE) / 100) + GAP;
    const isWide = width === 'wide';
    setGridWidthCorrection(
      (isWide && isCollapsed ? libraryWidth - SIDEBAR.narrow : 0) - (isWide && isRightOpen ? rightWidth : 0),
    );
    const leftTarget = isCollapsed ? SIDEBAR.narrow : libraryWidth;
    alignTopBar(element, leftTarget);
    // A drag has brought the panels where the flags now say they are.
    if (isDragged(element)) return;

    const settle = () => {
      attempt(() => (isCollapsed ? left.current?.collapse() : left.current?.resize(libraryWidth)));
      // Also while it still closes, when it has a width left.
      attempt(() => (isRightOpen ? right.current?.expand() : right.current?.collapse()));
    };
    // The gap has come or gone already.
    const gain = leftNow - leftTarget + (isWide ? rightNow - (isRightOpen ? rightWidth - GAP : 0) : 0);
    if (!isSettled) {
      settle();
      // Panels that come back after a phone's width take orders only then.
      const frame = requestAnimationFrame(settle);
      return () => cancelAnimationFrame(frame);
    }
    const isStill = matchMedia('(prefers-reduced-motion: reduce)').matches;
    if (isStill || (before.isCollapsed === isCollapsed && before.isRightOpen === isRightOpen)) {
      settle();
      return;
    }

    element.classList.add(...ANIMATION_CLASSES);
    void element.offsetWidth; // the transition starts from here
    setLayoutAnimating(true, gain);
    settle();
    const end = () => {
      element.classList.remove(...ANIMATION_CLASSES);
      setLayoutAnimating(false);
    };
    const timer = setTimeout(end, ANIMATION_MS);
    return () => {
      clearTimeout(timer);
      end();
    };
  }, [width, isCollapsed, isRightOpen, left, right]);

  /** After the user's own hand; a window that changes its size passes through misleading ones. */
  const followUser = (hasLetGo: boolean) => {
    if (!left.current || !right.current || isLayoutAnimating()) return;
    const library = left.current.getSize().inPixels;
    const details = right.current.getSize();
    const state = mainStore().getState();
    const isOpen = library > OPEN_ABOVE;
    if (isOpen) widths.current.library = library;
    if (group.current) alignTopBar(group.current, library);
    if (isOpen === selectIsLibraryCollapsed(state))
      dispatch(isOpen ? uiActions.openLibrary() : uiActions.collapseLibrary());
    if (details.inPixels > 100) widths.current.right = details.inPixels + GAP;
    // A closed panel can't be dragged: until then the same hand may open it again.
    if (hasLetGo && details.asPercentage <= 10 && selectRightSection(state)) dispatch(closeRightPanel());
  };

  return {
    width,
    isCollapsed,
    isRightOpen,
    group,
    left,
    right,
    onResize(_size: PanelSize, _id: unknown, before: PanelSize | undefined) {
      if (before && group.current && isDragged(group.current)) followUser(false);
    },
    onLayoutChanged(_layout: object, { isUserInteraction }: LayoutChangedMeta) {
      // The panels have their new sizes in the next frame.
      if (isUserInteraction) requestAnimationFrame(() => followUser(true));
    },
  };
}
