import { useLayoutEffect, useRef, useState } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { selectIsLibraryCollapsed } from '../../core/ui/uiSelectors';
import { setGridWidthCorrection, setLayoutAnimating } from '../../kit/lists/layoutSignal';
import { closeRightPanel } from '../../playback/rightPanel/closeRightPanel';
import { selectRightSection } from './RightPanel';
import { hasDrawers, useWidthClass } from './windowWidth';

/** In pixels. */
export const SIDEBAR = { closed: 85, min: 250, max: 400 };
/** In percent of the room for all panels. */
export const RIGHT_PANEL = { closed: 0, min: 23, max: 30 };
const GAP = 8;
/** Longer than `--panel` in tokens.css (320 ms). */
const ANIMATION_MS = 370;

/** The widths of the side panels. The store tells which ones are open, and the user can resize them. */
export function usePanels() {
  const dispatch = useAppDispatch();
  const width = useWidthClass();
  const isWide = width === 'wide';
  const isLibraryCollapsed = useAppSelector(selectIsLibraryCollapsed);
  const hasRightSection = useAppSelector(selectRightSection) !== null;
  const isCollapsed = isLibraryCollapsed || !isWide;
  const isRightOpen = hasRightSection && !hasDrawers(width);

  const group = useRef<HTMLDivElement>(null);
  const [librarySize, setLibrarySize] = useState(SIDEBAR.min);
  const [rightSize, setRightSize] = useState(RIGHT_PANEL.min);
  const [isDragged, setIsDragged] = useState(false);
  /** The user has dragged the panel shut, but not released it yet: the same drag can open it again. */
  const [isRightShut, setIsRightShut] = useState(false);
  const sidebarWidth = isCollapsed ? SIDEBAR.closed : librarySize;
  const rightShare = isRightOpen && !isRightShut ? rightSize : RIGHT_PANEL.closed;

  // Set while rendering, so that the transition starts together with the new sizes.
  const [shown, setShown] = useState({ width, isCollapsed, isRightOpen, isMoving: false });
  if (shown.width !== width || shown.isCollapsed !== isCollapsed || shown.isRightOpen !== isRightOpen) {
    const isStill = isDragged || matchMedia('(prefers-reduced-motion: reduce)').matches;
    setShown({ width, isCollapsed, isRightOpen, isMoving: shown.width === width && !isStill });
  }

  // In narrow windows, the sidebar has no room for an open library.
  useLayoutEffect(() => {
    if (width === 'narrow' && !isLibraryCollapsed) dispatch(uiActions.collapseLibrary());
  }, [dispatch, width, isLibraryCollapsed]);

  // Aligns the search box in the top bar with the left edge of the page.
  useLayoutEffect(
    () => group.current?.parentElement?.style.setProperty('--sidebar-width', `${sidebarWidth}px`),
    [sidebarWidth],
  );

  useLayoutEffect(() => {
    const element = group.current;
    if (!element || !isWide) {
      setGridWidthCorrection(0);
      return;
    }
    const rightWidth = Math.round(((element.clientWidth - 2 * GAP) * rightSize) / 100) + GAP;
    setGridWidthCorrection((isCollapsed ? librarySize - SIDEBAR.closed : 0) - (isRightOpen ? rightWidth : 0));
  }, [isWide, isCollapsed, isRightOpen, librarySize, rightSize]);

  useLayoutEffect(() => {
    const element = group.current;
    if (!element || !shown.isMoving) return;
    const widthOf = (panel: Element | null) => panel?.getBoundingClientRect().width ?? 0;
    const room = element.clientWidth - 2 * GAP;
    const rightGain = widthOf(element.lastElementChild) - (room * rightShare) / 100;
    // The panels still have their old widths here, because the transition has just begun.
    setLayoutAnimating(
      true,
      Math.round(widthOf(element.firstElementChild) - sidebarWidth + (isWide ? rightGain : 0)),
    );
    const timer = setTimeout(() => setShown(now => ({ ...now, isMoving: false })), ANIMATION_MS);
    return () => {
      clearTimeout(timer);
      setLayoutAnimating(false);
    };
    // oxlint-disable-next-line react/exhaustive-deps -- only when a panel opens or closes
  }, [shown]);

  return {
    width,
    group,
    sidebarWidth,
    rightShare,
    isRightOpen,
    isMoving: shown.isMoving,
    moveLibrary(size: number) {
      setIsDragged(true);
      const isOpen = size > SIDEBAR.closed;
      if (isOpen) setLibrarySize(size);
      if (isOpen === isLibraryCollapsed)
        dispatch(isOpen ? uiActions.openLibrary() : uiActions.collapseLibrary());
    },
    moveRight(size: number) {
      setIsDragged(true);
      setIsRightShut(size === RIGHT_PANEL.closed);
      if (size > RIGHT_PANEL.closed) setRightSize(size);
    },
    releaseLibrary: () => setIsDragged(false),
    releaseRight(size: number) {
      setIsDragged(false);
      setIsRightShut(false);
      if (size === RIGHT_PANEL.closed) dispatch(closeRightPanel());
    },
  };
}
