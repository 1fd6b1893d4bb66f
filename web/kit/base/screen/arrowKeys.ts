import type { KeyboardEvent } from 'react';

const STEPS: Record<string, 'nextElementSibling' | 'previousElementSibling'> = {
  ArrowDown: 'nextElementSibling',
  ArrowRight: 'nextElementSibling',
  ArrowUp: 'previousElementSibling',
  ArrowLeft: 'previousElementSibling',
};

/** Tabs, and choices of which one holds, are one stop of the Tab key: the arrows lead from one to the next. */
export function moveFocusByArrows(event: KeyboardEvent) {
  const step = STEPS[event.key];
  const next = step && document.activeElement?.[step];
  if (!(next instanceof HTMLButtonElement)) return;
  event.preventDefault();
  next.focus();
}
