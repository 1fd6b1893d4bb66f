const LONG_PRESS_MS = 500;
/** A finger that moves less than this is still pressing. */
const STEADY_PX = 10;

/** Opens context menus on a long press. Android browsers fire `contextmenu` themselves, Safari on iOS doesn't. */
export function watchLongPresses(): () => void {
  const stop = new AbortController();
  const { signal } = stop;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let start = { x: 0, y: 0 };
  let hasAsked = false;
  let hasMenu = false;
  const forget = () => {
    clearTimeout(timer);
    hasAsked = false;
  };

  const ask = (target: EventTarget) => {
    const { x: clientX, y: clientY } = start;
    hasAsked = true;
    // `dispatchEvent` returns false if a handler has opened a menu, because that prevents the default.
    hasMenu = !target.dispatchEvent(
      new MouseEvent('contextmenu', { bubbles: true, cancelable: true, clientX, clientY }),
    );
  };
  const begin = ({ touches }: TouchEvent) => {
    forget();
    hasMenu = false;
    const [touch] = touches;
    if (!touch || touches.length > 1) return;
    start = { x: touch.clientX, y: touch.clientY };
    timer = setTimeout(ask, LONG_PRESS_MS, touch.target);
  };
  const move = ({ touches: [touch] }: TouchEvent) => {
    if (touch && Math.hypot(touch.clientX - start.x, touch.clientY - start.y) > STEADY_PX) forget();
  };
  const end = (event: TouchEvent) => {
    forget();
    // Otherwise lifting the finger would click the element below it.
    if (hasMenu) event.preventDefault();
  };
  /** If the browser fires `contextmenu` itself, before or after ours, only the first event counts. */
  const hear = (event: MouseEvent) => {
    if (!event.isTrusted) return;
    if (!hasAsked) return forget();
    event.preventDefault();
    event.stopPropagation();
  };

  addEventListener('touchstart', begin, { signal, passive: true, capture: true });
  addEventListener('touchmove', move, { signal, passive: true });
  addEventListener('touchend', end, { signal, passive: false });
  addEventListener('touchcancel', forget, { signal });
  addEventListener('contextmenu', hear, { signal, capture: true });
  return () => {
    forget();
    stop.abort();
  };
}
