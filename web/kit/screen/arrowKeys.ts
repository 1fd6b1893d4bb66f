import type { KeyboardEvent } from 'react';

const STEPS: Record<string, number> = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 };

/** Tabs and radio groups are a single tab stop; the arrow keys move between their buttons. */
export function moveFocusByArrows(event: KeyboardEvent) {
  const step = STEPS[event.key];
  const buttons = [...event.currentTarget.querySelectorAll('button')];
  const place = buttons.findIndex(button => button === document.activeElement);
  const next = step && place >= 0 ? buttons[place + step] : undefined;
  if (!next) return;
  event.preventDefault();
  next.focus();
}
