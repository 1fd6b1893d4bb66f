/**
 * `next`, with everything that equals its counterpart in `previous` taken from there: whoever shows
 * an unchanged part sees the same object and draws nothing.
 */
export function keepUnchanged<T extends object>(previous: T | undefined, next: T): T {
  if (!previous || isEqual(previous, next)) return previous ?? next;
  const kept = { ...next };
  for (const key of Object.keys(next) as (keyof T)[]) {
    if (isEqual(previous[key], next[key])) kept[key] = previous[key];
  }
  return kept;
}

function isEqual(one: unknown, other: unknown): boolean {
  if (one === other) return true;
  if (typeof one !== 'object' || typeof other !== 'object' || !one || !other) return false;
  if (Array.isArray(one)) {
    if (!Array.isArray(other) || one.length !== other.length) return false;
    // A large account's zones hold half a million ids: a plain loop takes a quarter of the time.
    for (let at = 0; at < one.length; at++) {
      if (one[at] !== other[at] && !isEqual(one[at], other[at])) return false;
    }
    return true;
  }
  const keys = Object.keys(one);
  return (
    keys.length === Object.keys(other).length &&
    keys.every(key => isEqual(Reflect.get(one, key), Reflect.get(other, key)))
  );
}
