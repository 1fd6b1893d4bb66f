import type { KeyboardEvent } from 'react';

/**
 * Two keys close a menu and would then do something more: Tab leads on to the top of the page, Enter presses a
 * button of the dialog that the entry has just opened. The blank chooses an entry, as it presses a button.
 */
export function keepKeyInMenu(event: KeyboardEvent): void {
  const { key, target } = event;
  const isOnEntry = target instanceof HTMLElement && target.matches('[role="menuitem"]');
  if (key === 'Tab' || key === 'Enter' || (key === ' ' && isOnEntry)) event.preventDefault();
  if (key === ' ' && isOnEntry) target.click();
}
