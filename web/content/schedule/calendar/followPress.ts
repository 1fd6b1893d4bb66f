import { findScrollableAncestor } from '../../../kit/base/lists/listSelection';
import { swallowClick } from '../../../kit/base/lists/rowDrag';

/** Where the pointer is in the window. */
export type Point = { clientX: number; clientY: number };

type Press = {
  /** Also called while the page passes under a resting pointer. */
  onMove: (point: Point) => void;
  onDrop: (point: Point) => void;
  /** After a drop as well as when the drag is given up. */
  onEnd: () => void;
};

/** A press that moves less is a click; a finger that moves more wants to scroll. */
const CLICK_PX = 5;
const LONG_PRESS_MS = 400;
const EDGE_PX = 64;
const STEP_PX = 22;

const findScroller = (element: Element) => findScrollableAncestor(element) ?? document.documentElement;

/** Brings more into view as long as the pointer is near an edge of what scrolls. Gives back what ends it. */
export function scrollAtEdges(
  element: Element,
  findPoint: () => Point,
  onScroll: () => void,
  scroller = findScroller(element),
) {
  let frame = 0;
  const look = () => {
    frame = requestAnimationFrame(look);
    const { clientY } = findPoint();
    const { top, bottom } = scroller.getBoundingClientRect();
    const isUp = clientY < top + EDGE_PX;
    if (!isUp && clientY < bottom - EDGE_PX) return;
    scroller.scrollBy({ top: isUp ? -STEP_PX : STEP_PX, behavior: 'instant' });
    onScroll();
  };
  frame = requestAnimationFrame(look);
  return () => cancelAnimationFrame(frame);
}

/** Follows a mouse, or a finger that has rested, until it is let go. Gives back what ends it early. */
export function followPress(press: PointerEvent, element: Element, { onMove, onDrop, onEnd }: Press) {
  const isTouch = press.pointerType === 'touch';
  const scroller = findScroller(element);
  const listening = new AbortController();
  const options = { signal: listening.signal, capture: true };
  let point: Point = press;
  let isDragging = false;
  let stopScrolling = () => {};

  const begin = () => {
    isDragging = true;
    onMove(point);
    stopScrolling = scrollAtEdges(
      element,
      () => point,
      () => onMove(point),
      scroller,
    );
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
    if (isDragging) return onMove(point);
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

  const giveUp = ({ key }: KeyboardEvent) => {
    if (key !== 'Escape' || !isDragging) return;
    end();
    addEventListener('pointerup', swallowClick, { capture: true, once: true });
  };

  /** A right click, or a finger that rests, also asks for a menu. */
  const refuseMenu = (event: Event) => {
    if (!isDragging) return;
    event.preventDefault();
    event.stopPropagation();
  };

  const longPress = isTouch ? setTimeout(begin, LONG_PRESS_MS) : undefined;
  addEventListener('pointermove', follow, options);
  addEventListener('scroll', () => isDragging && onMove(point), options);
  addEventListener('pointerup', drop, options);
  addEventListener('pointercancel', end, options);
  addEventListener('keydown', giveUp, options);
  addEventListener('contextmenu', refuseMenu, options);
  return end;
}
