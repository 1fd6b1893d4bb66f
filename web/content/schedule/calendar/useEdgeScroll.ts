import { useEffect, type RefObject } from 'react';
import { ANCHORS } from '../../../core/anchors';

const EDGE = 64;
const STEP = 22;

/** Scrolls the page while an event is dragged near its upper or lower edge. */
export function useEdgeScroll(calendar: RefObject<HTMLElement | null>, isActive: boolean) {
  useEffect(() => {
    const container = document.getElementById(ANCHORS.mainScrollContainer);
    const element = calendar.current;
    if (!isActive || !container || !element) return undefined;
    let end = () => {};
    const begin = ({ target, button }: PointerEvent) => {
      if (button !== 0 || !(target instanceof Element) || !target.closest('.rbc-event')) return;
      end();
      end = followDrag(container);
    };
    element.addEventListener('pointerdown', begin);
    return () => {
      element.removeEventListener('pointerdown', begin);
      end();
    };
  }, [calendar, isActive]);
}

function followDrag(container: HTMLElement) {
  const stop = new AbortController();
  const giveBack = holdScrollTop(container);
  let pointer: { clientX: number; clientY: number } | null = null;
  let frame = 0;
  const scroll = () => {
    frame = requestAnimationFrame(scroll);
    if (!pointer) return;
    const { top, bottom } = container.getBoundingClientRect();
    const isUp = pointer.clientY < top + EDGE;
    if (!isUp && pointer.clientY < bottom - EDGE) return;
    container.scrollBy({ top: isUp ? -STEP : STEP, behavior: 'instant' });
    // The calendar moves the event with the pointer, and that rests while the page passes under it.
    document.body.dispatchEvent(new MouseEvent('mousemove', { ...pointer, bubbles: true }));
  };
  const end = () => {
    cancelAnimationFrame(frame);
    giveBack();
    stop.abort();
  };
  const follow = ({ clientX, clientY }: PointerEvent) => {
    pointer = { clientX, clientY };
  };
  addEventListener('pointermove', follow, { signal: stop.signal });
  addEventListener('pointerup', end, { signal: stop.signal });
  addEventListener('pointercancel', end, { signal: stop.signal });
  scroll();
  return end;
}

/** The calendar scrolls what is around it as if there were nothing but its rows in there. */
function holdScrollTop(container: HTMLElement) {
  Object.defineProperty(container, 'scrollTop', {
    configurable: true,
    get: () => Reflect.get(Element.prototype, 'scrollTop', container) as number,
    set: () => {},
  });
  return () => void Reflect.deleteProperty(container, 'scrollTop');
}
