import { ANCHORS, CLOSED } from '../../core/pages/anchors';
import { cancelEvent } from './stopEvent';

// Whoever works by keyboard never has to look for their place. When it goes away, the same control of what comes next
// in the list takes over, or else the nearest one around; on a new page it is the heading.

type Place = {
  /** What has the focus, or gets it back. Of a page that is on its way it is the heading. */
  element: Element | 'page' | null;
  /** Where the end of this menu or dialog leads back to. */
  below: Place | null;
};

let place: Place = { element: null, below: null };
let isPointing = false;

const CONTROLS = 'button, a[href], input, select, textarea, [tabindex]';
const TYPING_OR_CHOOSING =
  'input, textarea, [contenteditable], [aria-pressed], [role="dialog"] *, .ant-tour *';

/** Whether the focus is only around what had it: a dialog takes it from a field that is disabled. */
const isAround = (focused: EventTarget | null) =>
  focused instanceof Element &&
  place.element instanceof Element &&
  focused !== place.element &&
  focused.contains(place.element);

/** The same while the field still takes nothing, as when its form is saved. */
const isFieldAwaited = (focused: EventTarget | null) =>
  isAround(focused) &&
  place.element instanceof Element &&
  place.element.matches('input:disabled, textarea:disabled');

/** For the whole time of the page. */
export function keepFocus() {
  const end = new AbortController();
  const follow = <Type extends keyof WindowEventMap>(
    type: Type,
    listener: (event: WindowEventMap[Type]) => void,
  ) => addEventListener(type, listener, { capture: true, signal: end.signal });
  follow('keydown', event => {
    isPointing = false;
    const isTyped = /^(.|Arrow.+)$/u.test(event.key) && !event.ctrlKey && !event.metaKey && !event.altKey;
    // Whoever types on after the Enter that saves means the field; elsewhere these keys steer the music.
    if (isTyped && isFieldAwaited(event.target)) cancelEvent(event);
  });
  follow('pointerdown', () => {
    isPointing = true;
    if (isFieldAwaited(document.activeElement)) place.element = null;
  });
  follow('focusin', ({ target }) => {
    if (target instanceof Element && !isFieldAwaited(target)) place.element = target;
  });
  // Left for nothing else: by a click beside it, say. What is disabled while it works, or removed, keeps its place.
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
    // A row that was dragged elsewhere by mouse does not need it back.
    if ((place.element === 'page' || !isPointing) && isLost()) setTimeout(giveBack);
  });
  observer.observe(document, { subtree: true, childList: true, attributeFilter: ['disabled'] });
  return () => {
    end.abort();
    observer.disconnect();
  };
}

/** To be called when a menu or dialog comes, as an effect before drawing. What it gives is for its end. */
export function returnFocus() {
  const own: Place = { element: null, below: place };
  place = own;
  return () => {
    if (place === own && own.below) place = own.below;
    // The menu is gone, and the dialog that one of its entries has opened leads back to where the menu came from.
    for (let each: Place | null = place; each; each = each.below)
      if (each.below === own) each.below = own.below;
    // Not at once: the Enter that ended it would press the button that opened it.
    setTimeout(giveBack);
  };
}

/** The keyboard goes on at the beginning of the page, as soon as that is there. */
export function focusPage() {
  const focused = document.activeElement;
  const isAtWork = focused?.matches(TYPING_OR_CHOOSING);
  for (let each: Place | null = place; each; each = each.below) each.element = 'page';
  if (isAtWork) place.element = focused;
  else if (focused instanceof HTMLElement) focused.blur();
  setTimeout(giveBack);
}

/** A dialog that fades out keeps the focus to its end and beyond. */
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
    // After a click the Space key is for the music again, and not for the next row.
    if (isPointing) return null;
    // Counted from the end: not every row begins with a button that plays.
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
    // Menus and dialogs lie beside all else, and their end leads back.
    return around === document.body ? null : 'page';
  }
  return null;
}
