/**
 * Sorts named items into a new array, leaving the given one unchanged.
 */
const byName = new Intl.Collator(undefined, { sensitivity: 'base' });

/** Ignores case and accents. */
export const sortByName = <T extends { name: string }>(items: readonly T[]) =>
  items.toSorted((a, b) => byName.compare(a.name, b.name));
