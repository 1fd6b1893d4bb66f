import { holdsFocus } from './returnFocus';

/**
 * For the `ref` of a button, row or card that goes away with the focus in it: the next one in the list, or the
 * last one left, gets it. After the only one it is a button or link beside the list. Headings will do, too.
 */
export const passFocusOn =
  (selector: string, list = 'section, [role="dialog"]') =>
  (element: HTMLElement | null) =>
  () => {
    if (!element || !holdsFocus(element)) return;
    const around = element.closest<HTMLElement>(list);
    const all = [...(around ?? document).querySelectorAll<HTMLElement>(selector)];
    const at = all.indexOf(element);
    const next = all[at + 1] ?? all[at - 1] ?? around;
    // The element is still there.
    setTimeout(() => {
      if (!next || document.activeElement !== document.body) return;
      const heir = findLastShown(next, 'button') ?? findLastShown(next, 'a[href]') ?? next;
      // What the Tab key passes by can have the focus only when it says so.
      if (heir.tabIndex < 0) heir.tabIndex = -1;
      heir.focus({ preventScroll: true });
    });
  };

const findLastShown = (around: HTMLElement, selector: string) =>
  [...around.querySelectorAll<HTMLElement>(selector)].findLast(
    element => element.checkVisibility?.() !== false,
  );
