/** Sooner than this nobody has seen what the first click did. */
const DOUBLE_CLICK_MS = 400;

/** Here more presses ask for more of the same: paging, steps, both ends of a day, and what is dragged. */
const STEPS = '.ant-pagination, .ant-picker-dropdown, .ant-input-number-handler, .ant-slider';
/** So do quick clicks on "Next" in a player and its like, but not a key that is held down. */
const EACH_CLICK_COUNTS = `[data-each-click], ${STEPS}`;

const CONTROLS = 'button, a, label, input, textarea, select, [contenteditable], [role="button"]';

/**
 * Some people double-click everything. The second click would undo the first, or hit what has moved under
 * the pointer meanwhile: no control gets it, save those with `data-each-click`. A double click on a control
 * is none on the row around it. Nor does an Enter that is held down press again, or press what has come of it;
 * an Escape closes one dialog, not all of them.
 */
export function ignoreSecondClicks(page: Window) {
  let countedAt = -Infinity;
  let isSecond = false;
  let pressed: EventTarget | null = null;

  const follow = (event: MouseEvent) => {
    if (event.type === 'mousedown') {
      isSecond = event.detail > 1 && event.timeStamp - countedAt < DOUBLE_CLICK_MS;
      if (!isSecond) {
        countedAt = event.timeStamp;
        pressed = event.target;
      }
    }
    const target = event.target as Element;
    const isIgnored =
      event.type === 'dblclick' ? target.closest(CONTROLS) : isSecond && !target.closest(EACH_CLICK_COUNTS);
    const isFromMouse = event.detail > 1;
    if (!isFromMouse || !isIgnored) return;
    event.stopImmediatePropagation();
    // The browser goes on selecting words, but follows no link and ticks no box. Nor does what has come under
    // the pointer take the focus from a field that the first click opened.
    if (event.type === 'click' || target !== pressed) event.preventDefault();
  };
  const holdBack = (event: KeyboardEvent) => {
    const { key, repeat, target } = event;
    if (!repeat || (key !== 'Enter' && key !== 'Escape')) return;
    const manyCount = `textarea, [contenteditable], ${STEPS}`;
    if (key === 'Enter' && (target as Element).closest(manyCount)) return;
    event.stopImmediatePropagation();
    event.preventDefault();
  };
  const stop = new AbortController();
  page.addEventListener('keydown', holdBack, { capture: true, signal: stop.signal });
  for (const type of ['mousedown', 'click', 'dblclick'] as const)
    page.addEventListener(type, follow, { capture: true, signal: stop.signal });
  return () => stop.abort();
}
