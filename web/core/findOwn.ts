/**
 * Looks up a key that comes from outside. `entries[key]` would also find inherited properties, such as "constructor".
 */
export const findOwn = <Value>(entries: Readonly<Record<string, Value>>, key: string): Value | undefined =>
  Object.hasOwn(entries, key) ? entries[key] : undefined;
