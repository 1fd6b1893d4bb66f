const LONG_PRESS_MS = 500;
/** A finger is never quite still. */
const STEADY_PX = 10;

/**
 * A finger that rests on something asks for its menu, as a right click does. Android's browsers say so
 * themselves, those of iPhones don't.
 */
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
    // Whoever opens a menu keeps the browser from showing its own.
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
    // Or letting go would press what lies under the finger.
    if (hasMenu) event.preventDefault();
  };
  /** The browser's own question may come a little earlier, or later. */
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
