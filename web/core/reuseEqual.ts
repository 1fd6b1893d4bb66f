/**
 * `next` with every part that equals `previous` taken from there. A reload that brings nothing new
 * then changes no reference, so nothing on screen is drawn again.
 */
export function reuseEqual<T>(previous: unknown, next: T): T {
  if (Object.is(previous, next) || !isRecord(previous) || !isRecord(next)) return next;
  if (Array.isArray(previous) !== Array.isArray(next)) return next;
  const keys = Object.keys(next);
  let isEqual = keys.length === Object.keys(previous).length;
  const joined: Record<string, unknown> = {};
  for (const key of keys) {
    joined[key] = reuseEqual(previous[key], next[key]);
    if (!(key in previous) || !Object.is(joined[key], previous[key])) isEqual = false;
  }
  // Both have the shape of `next`: a list's keys are its places.
  return (isEqual ? previous : Array.isArray(next) ? Object.values(joined) : joined) as T;
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;
