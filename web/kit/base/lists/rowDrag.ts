import { findScrollableAncestor } from './listSelection';

type RowDrag = {
  list: HTMLElement;
  /** Shows where the row would go. */
  line: HTMLElement;
  row: HTMLElement;
  /** Asked anew at every move, since the list may change under the pointer. */
  findRows: () => HTMLElement[];
  onMove: (from: number, to: number) => void;
};

/** A press that moves less is a click; a finger that moves more wants to scroll. */
const CLICK_PX = 5;
const LONG_PRESS_MS = 400;
const SCROLL_EDGE_PX = 50;
const SCROLL_STEP_PX = 10;

/** Follows a pressed pointer until it is let go. Gives back what ends it early. */
export function followDrag(press: PointerEvent, drag: RowDrag): () => void {
  const { list, line, row, findRows } = drag;
  const isTouch = press.pointerType === 'touch';
  const scroller = findScrollableAncestor(list) ?? document.documentElement;
  const listening = new AbortController();
  const options = { signal: listening.signal, capture: true };
  let pointerY = press.clientY;
  let isDragging = false;
  let frame = 0;

  const begin = () => {
    isDragging = true;
    list.classList.add('is-dragging');
    row.classList.add('is-dragged');
    scrollAtEdge();
  };

  const showTarget = () => {
    const rows = findRows();
    const { from, to, lineAt } = findTarget(rows, row, pointerY);
    line.hidden = from === to;
    line.style.top = `${lineAt - list.getBoundingClientRect().top}px`;
    return { from, to };
  };

  const scrollAtEdge = () => {
    const { top, bottom } = scroller.getBoundingClientRect();
    if (pointerY < Math.max(0, top) + SCROLL_EDGE_PX) scroller.scrollTop -= SCROLL_STEP_PX;
    if (pointerY > Math.min(innerHeight, bottom) - SCROLL_EDGE_PX) scroller.scrollTop += SCROLL_STEP_PX;
    showTarget();
    frame = requestAnimationFrame(scrollAtEdge);
  };

  const end = (isDropped: boolean) => {
    listening.abort();
    clearTimeout(longPress);
    cancelAnimationFrame(frame);
    if (!isDragging) return;
    const { from, to } = showTarget();
    line.hidden = true;
    list.classList.remove('is-dragging');
    row.classList.remove('is-dragged');
    if (isDropped && from !== to) drag.onMove(from, to);
  };

  const follow = (event: PointerEvent) => {
    if (event.pointerId !== press.pointerId) return;
    pointerY = event.clientY;
    const distance = Math.hypot(event.clientX - press.clientX, event.clientY - press.clientY);
    if (isDragging || distance < CLICK_PX) return;
    if (isTouch) end(false);
    else begin();
  };

  const drop = (event: PointerEvent) => {
    if (event.pointerId !== press.pointerId) return;
    if (isDragging) swallowClick();
    end(true);
  };

  const longPress = isTouch ? setTimeout(begin, LONG_PRESS_MS) : undefined;
  addEventListener('pointermove', follow, options);
  addEventListener('pointerup', drop, options);
  addEventListener('pointercancel', () => end(false), options);
  addEventListener(
    'keydown',
    event => {
      if (event.key !== 'Escape' || !isDragging) return;
      event.stopPropagation();
      end(false);
    },
    options,
  );
  // A long press also asks for the row's menu.
  addEventListener('contextmenu', event => isDragging && stopEvent(event), options);
  return () => end(false);
}

function stopEvent(event: Event) {
  event.preventDefault();
  event.stopPropagation();
}

/** The click that follows a drop is none. */
export function swallowClick() {
  const listening = new AbortController();
  addEventListener('click', stopEvent, { signal: listening.signal, capture: true });
  setTimeout(() => listening.abort());
}

function findTarget(rows: HTMLElement[], row: HTMLElement, pointerY: number) {
  const boxes = rows.map(each => each.getBoundingClientRect());
  const from = rows.indexOf(row);
  const below = boxes.findIndex(({ top, height }) => pointerY < top + height / 2);
  const gap = below < 0 ? rows.length : below;
  return {
    from,
    // A row that has left the list goes nowhere.
    to: from < 0 ? from : gap > from ? gap - 1 : gap,
    lineAt: boxes[gap]?.top ?? boxes.at(-1)?.bottom ?? 0,
  };
}
