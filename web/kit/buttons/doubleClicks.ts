/** A second click within this time is unintentional: the user can't have seen yet what the first one did. */
const DOUBLE_CLICK_MS = 400;

/** Ant Design controls where each quick click counts: pagination, date pickers, number steppers and sliders. */
const STEPS = '.ant-pagination, .ant-picker-dropdown, .ant-input-number-handler, .ant-slider';
/** `data-each-click` marks our own controls where each quick click counts, such as "Next". */
const EACH_CLICK_COUNTS = `[data-each-click], ${STEPS}`;

const CONTROLS = 'button, a, label, input, textarea, select, [contenteditable], [role="button"]';

/**
 * Some people double-click everything. The second click would undo the first, or hit what has moved under the pointer
 * meanwhile. So it is ignored, except in `EACH_CLICK_COUNTS`, and the row around a control gets no `dblclick`. Escape
 * also counts only once while it is held down: it closes one dialog, not all. Enter only repeats in text areas and
 * `STEPS`.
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
    // The second `click` must not follow a link or tick a checkbox. The second `mousedown` may select a word, but must
    // not focus another element than the first one.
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
