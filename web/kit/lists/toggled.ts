/** Returns the list without the item if it contains it, otherwise with the item at the end. */
export const toggled = <T>(items: readonly T[], item: T): T[] =>
  items.includes(item) ? items.filter(other => other !== item) : [...items, item];
