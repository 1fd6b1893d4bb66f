import { useLayoutEffect, useRef, type FocusEvent, type RefObject } from 'react';
import { TRACK_ROW_INDEX } from '../../../core/anchors';
import { findTrackRow, focusTrackRow } from '../../../kit/base/lists/listSelection';

/** When the row with the focus is removed, the one that takes its place gets it. */
export function useFocusAfterRemoval(list: RefObject<HTMLElement | null>, rowCount: number) {
  const focusedRow = useRef(-1);
  const knownCount = useRef(rowCount);

  useLayoutEffect(() => {
    const hasFewer = rowCount < knownCount.current;
    knownCount.current = rowCount;
    if (!hasFewer || focusedRow.current < 0) return;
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
      focusedRow.current = Number(
        target.closest(`[${TRACK_ROW_INDEX}]`)?.getAttribute(TRACK_ROW_INDEX) ?? -1,
      );
    },
    onBlur: ({ target, relatedTarget }: FocusEvent) => {
      if (!relatedTarget && target.isConnected) focusedRow.current = -1;
    },
  };
}
