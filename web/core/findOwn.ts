/** Looks up a word from outside. Every object also knows words such as "constructor", which are no entries. */
export const findOwn = <Value>(entries: Readonly<Record<string, Value>>, key: string): Value | undefined =>
  Object.hasOwn(entries, key) ? entries[key] : undefined;
