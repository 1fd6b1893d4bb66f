import { ANCHORS, CLOSED } from '../../core/pages/anchors';
import { cancelEvent } from './stopEvent';

// When the focused element is removed, keyboard users would lose the focus. So it moves to the same control of the next
// row, or else to the nearest control around. On a new page it moves to the heading.

type Place = {
  /** The element that has the focus, or gets it back. `'page'` is the heading of a page that isn't rendered yet. */
  element: Element | 'page' | null;
  /** Where the focus returns to when this menu or dialog closes. */
  below: Place | null;
};

let place: Place = { element: null, below: null };
let isPointing = false;

const CONTROLS = 'button, a[href], input, select, textarea, [tabindex]';
const TYPING_OR_CHOOSING =
  'input, textarea, [contenteditable], [aria-pressed], [role="dialog"] *, .ant-tour *';

/** Whether a parent of the element has the focus, as a dialog does after its focused field was disabled. */
const isAround = (focused: EventTarget | null) =>
  focused instanceof Element &&
  place.element instanceof Element &&
  focused !== place.element &&
  focused.contains(place.element);

/** Whether a parent has the focus because the field is disabled, for example while its form is saved. */
const isFieldAwaited = (focused: EventTarget | null) =>
  isAround(focused) &&
  place.element instanceof Element &&
  place.element.matches('input:disabled, textarea:disabled');

/** Called once, when the page starts. Returns a function that stops it. */
export function keepFocus() {
  const end = new AbortController();
  const follow = <Type extends keyof WindowEventMap>(
    type: Type,
    listener: (event: WindowEventMap[Type]) => void,
  ) => addEventListener(type, listener, { capture: true, signal: end.signal });
  follow('keydown', event => {
    isPointing = false;
    const isTyped = /^(.|Arrow.+)$/u.test(event.key) && !event.ctrlKey && !event.metaKey && !event.altKey;
    // Keys that the user types while the field is saved are meant for the field. Elsewhere they would control the
    // player.
    if (isTyped && isFieldAwaited(event.target)) cancelEvent(event);
  });
  follow('pointerdown', () => {
    isPointing = true;
    if (isFieldAwaited(document.activeElement)) place.element = null;
  });
  follow('focusin', ({ target }) => {
    if (target instanceof Element && !isFieldAwaited(target)) place.element = target;
  });
  // An element that the user has left, for example by a click outside, doesn't get the focus back. A disabled or
  // removed element does.
  follow('focusout', ({ target }) => {
    const left = place;
    if (!(target instanceof Element) || target !== left.element) return;
    queueMicrotask(() => {
      const isThere = target.isConnected && !target.matches(':disabled');
      if (isThere && target === left.element && document.activeElement === document.body) left.element = null;
    });
  });
  const observer = new MutationObserver(changes => {
    for (let each: Place | null = place; each; each = each.below) {
      if (each.element instanceof Element && !each.element.isConnected)
        each.element = findNextPlace(each.element, changes);
    }
    // If the user last used the mouse, only the heading of a new page gets the focus.
    if ((place.element === 'page' || !isPointing) && isLost()) setTimeout(giveBack);
  });
  observer.observe(document, { subtree: true, childList: true, attributeFilter: ['disabled'] });
  return () => {
    end.abort();
    observer.disconnect();
  };
}

/**
 * Call this in a layout effect when a menu or dialog opens. Call the returned function, which restores the focus, when
 * the menu or dialog closes.
 */
export function returnFocus() {
  const own: Place = { element: null, below: place };
  place = own;
  return () => {
    if (place === own && own.below) place = own.below;
    // A dialog that was opened from this menu returns the focus to where the menu was opened.
    for (let each: Place | null = place; each; each = each.below)
      if (each.below === own) each.below = own.below;
    // In a timeout: otherwise the Enter that closed the dialog would click the button that opened it.
    setTimeout(giveBack);
  };
}

/** Focuses the heading of the new page as soon as it is rendered. */
export function focusPage() {
  const focused = document.activeElement;
  const isAtWork = focused?.matches(TYPING_OR_CHOOSING);
  for (let each: Place | null = place; each; each = each.below) each.element = 'page';
  if (isAtWork) place.element = focused;
  else if (focused instanceof HTMLElement) focused.blur();
  setTimeout(giveBack);
}

/** Whether the focus has to be restored, also from a dialog that is fading out or hidden. */
function isLost() {
  const focused = document.activeElement;
  return focused === document.body || isAround(focused) || Boolean(focused?.closest(CLOSED));
}

function giveBack() {
  const { element } = place;
  if (!isLost()) return;
  const target = element === 'page' ? findHeading() : element;
  if (target instanceof HTMLElement) target.focus({ preventScroll: true });
}

const findPage = () => document.getElementById(ANCHORS.mainScrollContainer);

function findHeading() {
  const heading = findPage()?.querySelector('h1');
  if (heading) heading.tabIndex = -1;
  return heading;
}

const findControls = (around: Element) =>
  [around, ...around.querySelectorAll(CONTROLS)].filter(element => element.matches(CONTROLS));

const isUsable = (element: Element | undefined) =>
  element?.matches(':not(:disabled, [tabindex="-1"])') && element.checkVisibility?.() !== false;

/**
 * Where the focus goes after its element was removed: to the same control of the next row, else of the row before, else
 * to the nearest control outside of the list. "page" is the heading of the page.
 */
function findNextPlace(lost: Element, changes: MutationRecord[]): Place['element'] {
  for (const { removedNodes, previousSibling, target } of changes) {
    const gone = [...removedNodes].find(node => node.contains(lost));
    if (!(gone instanceof Element)) continue;
    if (lost.matches('h1') || gone.querySelector('h1')) return 'page';
    // After a mouse click, Space should control the player, and not a button of the next row.
    if (isPointing) return null;
    // The control's position is counted from the end, because not every row begins with a play button.
    const controls = findControls(gone);
    const at = controls.indexOf(lost) - controls.length;
    let before: Node | null = previousSibling;
    let around: Node | null = target;
    for (; around instanceof Element && !around.contains(findPage()); around = around.parentElement) {
      const all = [...around.children];
      const index = all.findIndex(each => each === before) + 1;
      const found = [...all.slice(index), ...all.slice(0, index).toReversed()].map(findControls);
      const next = found.map(each => each.at(at)).find(isUsable) ?? found.flat().find(isUsable);
      if (next) return next;
      before = around;
    }
    // Menus and dialogs are rendered in `body`. When they close, the function from `returnFocus` restores the focus.
    return around === document.body ? null : 'page';
  }
  return null;
}
