import type { KeyboardEvent } from 'react';

const STEPS: Record<string, number> = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 };

/** Tabs, and choices of which one holds, are one stop of the Tab key: the arrows lead from one to the next. */
export function moveFocusByArrows(event: KeyboardEvent) {
  const step = STEPS[event.key];
  const buttons = [...event.currentTarget.querySelectorAll('button')];
  const place = buttons.findIndex(button => button === document.activeElement);
  const next = step && place >= 0 ? buttons[place + step] : undefined;
  if (!next) return;
  event.preventDefault();
  next.focus();
}
