/** What had the focus before the menu that is open, or before what closes just now to make room for a dialog. */
let opener: Element | null = null;

/** Also while a menu is open that was opened there. */
export const holdsFocus = (element: Element) => element.contains(opener ?? document.activeElement);

/**
 * To be called when a dialog comes, as an effect before drawing. What it gives is for its end: when nothing
 * else has the focus then, whatever had it before gets it back.
 */
export function returnFocus() {
  const before = opener ?? document.activeElement;
  const giveBack = () => {
    opener = null;
    const now = document.activeElement;
    // A dialog that fades out keeps the focus to its end and beyond, and then may not know whose it was.
    const isLost =
      now === document.body || Boolean(now?.closest('[class*="-leave"], [style*="display: none"]'));
    if (before instanceof HTMLElement && isLost) before.focus({ preventScroll: true });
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
