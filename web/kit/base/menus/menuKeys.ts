import type { KeyboardEvent } from 'react';

/**
 * Two keys close a menu and would then do something more: Tab leads on to the top of the page, Enter presses a
 * button of the dialog that the entry has just opened.
 */
export function keepKeyInMenu(event: KeyboardEvent): void {
  if (event.key === 'Tab' || event.key === 'Enter') event.preventDefault();
}
