const DOUBLE_CLICK_MS = 300;

const PRESS = ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click', 'dblclick'];

/**
 * The first click of a double click has opened a page or closed a drawer, and the second one would press
 * whatever stands there now. Wherever it lands, it runs `work` and does nothing else.
 */
export function takeSecondClick(work: () => void): void {
  const stop = new AbortController();
  const end = () => stop.abort();
  let timer = setTimeout(end, DOUBLE_CLICK_MS);
  let hasWorked = false;

  const take = (event: Event) => {
    if (event instanceof MouseEvent && event.button !== 0) return end();
    event.preventDefault();
    event.stopImmediatePropagation();
    clearTimeout(timer);
    // The press lasts as long as it lasts.
    if (event.type === 'pointerdown' || event.type === 'mousedown') return;
    timer = setTimeout(end, 50);
    // No click follows when the pressed element has gone meanwhile.
    if (event.type !== 'pointerup' && event.type !== 'click') return;
    if (!hasWorked) work();
    hasWorked = true;
  };
  const options = { capture: true, signal: stop.signal };
  for (const type of PRESS) addEventListener(type, take, options);
  addEventListener('pointercancel', end, options);
  addEventListener('keydown', end, options);
}
