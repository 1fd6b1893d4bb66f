import { cancelEvent } from '../screen/stopEvent';
import { findScrollableAncestor } from './listSelection';

/** Where the pointer is in the window. */
export type Point = { clientX: number; clientY: number };

type Drag = {
  /** Called at every frame as well, since the page may change or pass under a resting pointer. */
  onMove: (point: Point) => void;
  onDrop: (point: Point) => void;
  /** Before a drop as well as when the drag is given up. */
  onEnd: () => void;
};

/** A press that moves less is a click; a finger that moves more wants to scroll. */
const CLICK_PX = 5;
const LONG_PRESS_MS = 400;
const EDGE_PX = 64;
/** The nearer to the edge, the faster. */
const SPEED = 1 / 3;

/** Brings more into view as long as the pointer is near an edge of what scrolls. Gives back what ends it. */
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

/** Starts after a few pixels with the mouse, or after a long press of a finger. Returns a function that cancels it. */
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
  // A right click, or a finger that rests, also asks for a menu.
  addEventListener('contextmenu', event => isDragging && cancelEvent(event), options);
  return end;
}

/** The click that follows a drop is none. */
function swallowClick() {
  const listening = new AbortController();
  addEventListener('click', cancelEvent, { signal: listening.signal, capture: true });
  setTimeout(() => listening.abort());
}
