import { findHeading } from './findHeading';

/** What had the focus before the menu that is open, or before what closes just now to make room for a dialog. */
let opener: Element | null = null;

/** Had the focus and is disabled now: browsers then take it away. */
let working: Element | null = null;

const findFocused = () =>
  document.activeElement === document.body ? (working ?? document.body) : document.activeElement;

/** Also while a menu is open that was opened there. */
export const holdsFocus = (element: Element) => element.contains(opener ?? document.activeElement);

const FOCUSABLE = 'button:not(:disabled), a[href]:not([tabindex="-1"]), input:not(:disabled), [tabindex="0"]';

/** Gives the function that finds who comes next when a dialog deletes the row or card that it was opened from. */
function noteNeighbours(element: Element | null) {
  const levels: [Element, Element | null, Element | null][] = [];
  for (let each = element; each; each = each.parentElement)
    levels.push([each, each.nextElementSibling, each.previousElementSibling]);
  return () => {
    const [, ...neighbours] = levels.findLast(([each]) => !each.isConnected) ?? [];
    const next = neighbours.find(each => each?.isConnected);
    return next?.matches(FOCUSABLE) ? next : next?.querySelector(FOCUSABLE);
  };
}

/** Frames of the screen: about three seconds. */
const MOST_LOOKS = 180;

/**
 * To be called when a dialog comes, as an effect before drawing. What it gives is for its end: when nothing
 * else has the focus then, whatever had it before gets it back.
 */
export function returnFocus() {
  const before = opener?.isConnected ? opener : findFocused();
  const findNext = noteNeighbours(before);
  const giveBack = (looks = 0) => {
    opener = null;
    const now = document.activeElement;
    // A dialog that fades out keeps the focus to its end and beyond, and then may not know whose it was.
    const isLost =
      now === document.body || Boolean(now?.closest('[class*="-leave"], [style*="display: none"]'));
    if (!isLost) return;
    const heir = before?.isConnected ? before : (findNext() ?? findHeading());
    if (heir instanceof HTMLElement) heir.focus({ preventScroll: true });
    // What the dialog has set off may keep the button disabled, and then remove it.
    if (heir !== document.activeElement && before !== document.body && looks < MOST_LOOKS)
      requestAnimationFrame(() => giveBack(looks + 1));
  };
  return () => {
    opener ??= before;
    // Not at once: the Enter that ended it would press the button that opened it.
    setTimeout(giveBack);
  };
}

/** The same for a menu. A dialog that one of its entries opens then leads back to where the menu came from. */
export function returnFocusOfMenu() {
  opener = document.activeElement;
  return returnFocus();
}

/**
 * Buttons and fields are disabled while their work is done. Whoever has gone nowhere else meanwhile is there again
 * afterwards. A dialog that comes of it leads back there, too.
 */
export function keepFocusOfDisabled() {
  const observer = new MutationObserver(changes => {
    for (const { target } of changes) {
      if (!(target instanceof HTMLElement)) continue;
      if (target.matches(':disabled')) {
        if (target === document.activeElement) working = target;
      } else if (target === working) {
        working = null;
        if (document.activeElement === document.body) target.focus({ preventScroll: true });
      }
    }
  });
  observer.observe(document, { subtree: true, attributeFilter: ['disabled'] });
  return () => observer.disconnect();
}
