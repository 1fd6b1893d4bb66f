/** Returns a copy of the list without the item, or with the item at the end if it was missing. */
export const toggled = <T>(items: readonly T[], item: T): T[] =>
  items.includes(item) ? items.filter(other => other !== item) : [...items, item];
