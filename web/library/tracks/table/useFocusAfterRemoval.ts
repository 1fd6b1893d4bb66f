import { useLayoutEffect, useRef, type FocusEvent, type RefObject } from 'react';
import { TRACK_ROW_INDEX } from '../../../core/anchors';
import { findTrackRow, focusTrackRow } from '../../../kit/base/lists/listSelection';

/** When the row with the focus is removed, the one that takes its place gets it, also after a new load. */
export function useFocusAfterRemoval(list: RefObject<HTMLElement | null>, rowCount: number) {
  const focusedRow = useRef(-1);
  const isByKeyboard = useRef(false);
  const knownCount = useRef(rowCount);

  useLayoutEffect(() => {
    const wereRemoved = rowCount < knownCount.current || knownCount.current === 0;
    knownCount.current = rowCount;
    if (!wereRemoved || rowCount === 0 || focusedRow.current < 0) return;
    const at = Math.min(focusedRow.current, rowCount - 1);
    // A menu that closes just now gives the focus back first.
    const timer = setTimeout(() => {
      if (document.activeElement === document.body && list.current)
        focusTrackRow(findTrackRow(list.current, at));
    });
    return () => clearTimeout(timer);
  }, [list, rowCount]);

  return {
    onFocus: ({ target }: FocusEvent) => {
      // A row's menu lies elsewhere in the document.
      if (!list.current?.contains(target)) return;
      isByKeyboard.current = target.matches(':focus-visible');
      focusedRow.current = Number(
        target.closest(`[${TRACK_ROW_INDEX}]`)?.getAttribute(TRACK_ROW_INDEX) ?? -1,
      );
    },
    onBlur: ({ target, relatedTarget }: FocusEvent) => {
      if (relatedTarget || !target.isConnected) return;
      // A button that has begun to work loses the focus too. After a click the Space key is for the music again.
      if (!isByKeyboard.current || !target.matches(':disabled')) focusedRow.current = -1;
    },
  };
}
