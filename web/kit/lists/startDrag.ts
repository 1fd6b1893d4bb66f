import { cancelEvent } from '../screen/stopEvent';
import { findScrollableAncestor } from './listSelection';

/** Where the pointer is in the window. */
export type Point = { clientX: number; clientY: number };

type Drag = {
  /** Also called in every frame, because the page may scroll or change below a resting pointer. */
  onMove: (point: Point) => void;
  onDrop: (point: Point) => void;
  /** Called before `onDrop`, and when the drag is cancelled. */
  onEnd: () => void;
};

/** A pointer that moves less than this is clicking. A finger that moves further before the long press is scrolling. */
const CLICK_PX = 5;
const LONG_PRESS_MS = 400;
const EDGE_PX = 64;
/** Scrolling gets faster towards the edge: pixels per frame, for each pixel that the pointer is inside of `EDGE_PX`. */
const SPEED = 1 / 3;

/**
 * Scrolls while the pointer is near the upper or lower edge of the scroll container. Returns a function that stops it.
 */
export function scrollAtEdges(element: Element, findPoint: () => Point, onFrame: () => void) {
  const scroller = findScrollableAncestor(element) ?? document.documentElement;
  let frame = 0;
  const look = () => {
    frame = requestAnimationFrame(look);
    const { clientY } = findPoint();
    const { top, bottom } = scroller.getBoundingClientRect();
    const above = Math.max(0, top) + EDGE_PX - clientY;
    const below = clientY + EDGE_PX - Math.min(innerHeight, bottom);
    const depth = Math.min(EDGE_PX, Math.max(above, below));
    if (depth > 0) scroller.scrollBy({ top: (above > below ? -depth : depth) * SPEED, behavior: 'instant' });
    onFrame();
  };
  frame = requestAnimationFrame(look);
  return () => cancelAnimationFrame(frame);
}

/** The drag starts after a few pixels with the mouse, or after a long press. Returns a function that cancels it. */
export function startDrag(press: PointerEvent, element: Element, { onMove, onDrop, onEnd }: Drag) {
  const isTouch = press.pointerType === 'touch';
  const listening = new AbortController();
  const options = { signal: listening.signal, capture: true };
  let point: Point = press;
  let isDragging = false;
  let stopScrolling = () => {};

  const move = () => onMove(point);

  const begin = () => {
    isDragging = true;
    stopScrolling = scrollAtEdges(element, () => point, move);
    move();
  };

  const end = () => {
    listening.abort();
    clearTimeout(longPress);
    stopScrolling();
    if (isDragging) onEnd();
  };

  const follow = (event: PointerEvent) => {
    if (event.pointerId !== press.pointerId) return;
    point = event;
    if (isDragging) return move();
    const distance = Math.hypot(event.clientX - press.clientX, event.clientY - press.clientY);
    if (distance < CLICK_PX) return;
    if (isTouch) end();
    else begin();
  };

  const drop = (event: PointerEvent) => {
    if (event.pointerId !== press.pointerId) return;
    end();
    if (!isDragging) return;
    swallowClick();
    onDrop(event);
  };

  const giveUp = (event: KeyboardEvent) => {
    if (event.key !== 'Escape' || !isDragging) return;
    event.stopPropagation();
    end();
    addEventListener('pointerup', swallowClick, { capture: true, once: true });
  };

  const longPress = isTouch ? setTimeout(begin, LONG_PRESS_MS) : undefined;
  addEventListener('pointermove', follow, options);
  addEventListener('pointerup', drop, options);
  addEventListener('pointercancel', end, options);
  addEventListener('keydown', giveUp, options);
  // During a drag, a right click or long press must not open a context menu.
  addEventListener('contextmenu', event => isDragging && cancelEvent(event), options);
  return end;
}

/** Browsers fire `click` after a drop. No handler should get it. */
function swallowClick() {
  const listening = new AbortController();
  addEventListener('click', cancelEvent, { signal: listening.signal, capture: true });
  setTimeout(() => listening.abort());
}
