const DOUBLE_CLICK_MS = 300;

const PRESS = ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click', 'dblclick'];

/**
 * Call this on the first click of a possible double click: the second click then runs `work`, and has no other effect.
 * `place` limits this to clicks inside an element. By default a click anywhere counts, because the first click may have
 * opened a page that is now under the pointer.
 */
export function onSecondClick(work: () => void, place?: Element): void {
  const stop = new AbortController();
  const end = () => stop.abort();
  let timer = setTimeout(end, DOUBLE_CLICK_MS);
  let hasWorked = false;

  const take = (event: Event) => {
    const isElsewhere = place && !(event.target instanceof Node && place.contains(event.target));
    if (isElsewhere || (event instanceof MouseEvent && event.button !== 0)) return end();
    event.preventDefault();
    event.stopImmediatePropagation();
    clearTimeout(timer);
    // No time limit while the button is held down.
    if (event.type === 'pointerdown' || event.type === 'mousedown') return;
    timer = setTimeout(end, 50);
    // `pointerup` counts, too: browsers fire no `click` if the element was removed while it was pressed.
    if (event.type !== 'pointerup' && event.type !== 'click') return;
    if (!hasWorked) work();
    hasWorked = true;
  };
  const options = { capture: true, signal: stop.signal };
  for (const type of PRESS) addEventListener(type, take, options);
  addEventListener('pointercancel', end, options);
  addEventListener('keydown', end, options);
}
