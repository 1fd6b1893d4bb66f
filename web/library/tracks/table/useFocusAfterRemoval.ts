import { useLayoutEffect, useRef, type FocusEvent, type RefObject } from 'react';
import { TRACK_ROW_INDEX } from '../../../core/anchors';
import { findTrackRow, focusTrackRow } from '../../../kit/lists/listSelection';

type Place = {
  /** Of the row. */
  key: string | undefined;
  row: number;
  /** Counted from the row's end: not every row begins with a button that plays. */
  control: number;
};

const findControls = (row: Element) => [...row.querySelectorAll<HTMLElement>('button, [tabindex]')];

/**
 * When the row with the focus is removed, the same button of the one that takes its place gets it, also after a new
 * load: whoever presses Enter again means the same. `keys` are those of the rows.
 */
export function useFocusAfterRemoval(list: RefObject<HTMLElement | null>, keys: readonly string[]) {
  const focused = useRef<Place | null>(null);
  const isByKeyboard = useRef(false);
  const wasEmpty = useRef(keys.length === 0);

  useLayoutEffect(() => {
    const place = focused.current;
    const isGone = wasEmpty.current || !keys.some(key => key === place?.key);
    wasEmpty.current = keys.length === 0;
    if (!place || !isGone || keys.length === 0) return;
    // A menu that closes just now gives the focus back first.
    const timer = setTimeout(() => {
      if (document.activeElement !== document.body || !list.current) return;
      const row = findTrackRow(list.current, Math.min(place.row, keys.length - 1));
      const control = row && findControls(row).at(place.control);
      if (control) control.focus({ preventScroll: true });
      else focusTrackRow(row);
    });
    return () => clearTimeout(timer);
  }, [list, keys]);

  return {
    onFocus: ({ target }: FocusEvent) => {
      // A row's menu lies elsewhere in the document.
      if (!list.current?.contains(target)) return;
      isByKeyboard.current = target.matches(':focus-visible');
      const element = target.closest(`[${TRACK_ROW_INDEX}]`);
      if (!element) {
        focused.current = null;
        return;
      }
      const row = Number(element.getAttribute(TRACK_ROW_INDEX));
      const controls = findControls(element);
      const at = controls.findIndex(control => control === target);
      focused.current = { key: keys[row], row, control: at - controls.length };
    },
    onBlur: ({ target, relatedTarget }: FocusEvent) => {
      if (relatedTarget || !target.isConnected) return;
      // A button that has begun to work loses the focus too. After a click the Space key is for the music again.
      if (!isByKeyboard.current || !target.matches(':disabled')) focused.current = null;
    },
  };
}
