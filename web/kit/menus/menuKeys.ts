import type { KeyboardEvent } from 'react';

/**
 * Tab and Enter close a menu, and Space clicks the focused entry. Without `preventDefault`, Tab would then move the
 * focus to the top of the page, and Enter would also click a button of the dialog that the entry has opened.
 */
export function keepKeyInMenu(event: KeyboardEvent): void {
  const { key, target } = event;
  const isOnEntry = target instanceof HTMLElement && target.matches('[role="menuitem"]');
  if (key === 'Tab' || key === 'Enter' || (key === ' ' && isOnEntry)) event.preventDefault();
  if (key === ' ' && isOnEntry) target.click();
}
