/** Without the item when it is in the list, else with it at the end. */
export const toggled = <T>(items: readonly T[], item: T): T[] =>
  items.includes(item) ? items.filter(other => other !== item) : [...items, item];
