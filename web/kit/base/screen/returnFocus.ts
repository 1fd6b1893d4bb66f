/** What had the focus before the menu that is open, or that closes just now for what an entry does. */
let menuOpener: Element | null = null;

/**
 * To be called when a dialog comes, as an effect before drawing. What it gives is for its end: when nothing
 * else has the focus then, whatever had it before gets it back.
 */
export function returnFocus() {
  const before = menuOpener ?? document.activeElement;
  const giveBack = () => {
    if (before instanceof HTMLElement && document.activeElement === document.body) {
      before.focus({ preventScroll: true });
    }
  };
  // Not at once: the Enter that ended it would press the button that opened it.
  return () => void setTimeout(giveBack);
}

/** The same for a menu. A dialog that one of its entries opens then leads back to where the menu came from. */
export function returnFocusOfMenu() {
  menuOpener = document.activeElement;
  const end = returnFocus();
  return () => {
    end();
    setTimeout(() => (menuOpener = null));
  };
}
