import { useLayoutEffect, useRef, type FocusEvent, type RefObject } from 'react';
import { TRACK_ROW_INDEX } from '../../../core/anchors';
import { findTrackRow, focusTrackRow } from '../../../kit/base/lists/listSelection';

const findControls = (row: Element) => [...row.querySelectorAll<HTMLElement>('button, [tabindex]')];

/**
 * When the row with the focus is removed, the same button of the one that takes its place gets it, also after a new
 * load: whoever presses Enter again means the same.
 */
export function useFocusAfterRemoval(list: RefObject<HTMLElement | null>, rowCount: number) {
  const focusedRow = useRef(-1);
  /** Counted from the row's end: not every row begins with a button that plays. */
  const focusedControl = useRef(-1);
  const isByKeyboard = useRef(false);
  const knownCount = useRef(rowCount);

  useLayoutEffect(() => {
    const wereRemoved = rowCount < knownCount.current || knownCount.current === 0;
    knownCount.current = rowCount;
    if (!wereRemoved || rowCount === 0 || focusedRow.current < 0) return;
    const at = Math.min(focusedRow.current, rowCount - 1);
    // A menu that closes just now gives the focus back first.
    const timer = setTimeout(() => {
      if (document.activeElement !== document.body || !list.current) return;
      const row = findTrackRow(list.current, at);
      const control = row && findControls(row).at(focusedControl.current);
      if (control) control.focus({ preventScroll: true });
      else focusTrackRow(row);
    });
    return () => clearTimeout(timer);
  }, [list, rowCount]);

  return {
    onFocus: ({ target }: FocusEvent) => {
      // A row's menu lies elsewhere in the document.
      if (!list.current?.contains(target)) return;
      isByKeyboard.current = target.matches(':focus-visible');
      const row = target.closest(`[${TRACK_ROW_INDEX}]`);
      focusedRow.current = Number(row?.getAttribute(TRACK_ROW_INDEX) ?? -1);
      if (!row) return;
      const controls = findControls(row);
      focusedControl.current = controls.findIndex(control => control === target) - controls.length;
    },
    onBlur: ({ target, relatedTarget }: FocusEvent) => {
      if (relatedTarget || !target.isConnected) return;
      // A button that has begun to work loses the focus too. After a click the Space key is for the music again.
      if (!isByKeyboard.current || !target.matches(':disabled')) focusedRow.current = -1;
    },
  };
}
