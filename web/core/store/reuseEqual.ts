/**
 * Returns `next`, but reuses the objects of `previous` for all parts that are equal. So after a reload without changes,
 * all references are the same, and nothing is re-rendered.
 */
export function reuseEqual<T>(previous: unknown, next: T): T {
  // Equal values have the same type.
  if (isEqual(previous, next)) return previous as T;
  if (!isRecord(previous) || !isRecord(next) || Array.isArray(previous) !== Array.isArray(next)) return next;
  if (Object.keys(previous).length === 0) return next;
  const joined: Record<string, unknown> = Array.isArray(next) ? Object.assign([], next) : { ...next };
  for (const key of Object.keys(joined)) joined[key] = reuseEqual(previous[key], joined[key]);
  return joined as T;
}

export function isEqual(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  if (!isRecord(one) || !isRecord(other) || Array.isArray(one) !== Array.isArray(other)) return false;
  if (Array.isArray(one) && Array.isArray(other)) return isEqualList(one, other);
  const keys = Object.keys(one);
  return (
    keys.length === Object.keys(other).length &&
    keys.every(key => Object.hasOwn(other, key) && isEqual(one[key], other[key]))
  );
}

/** A plain loop is fastest: the zones of a large account contain half a million ids. */
function isEqualList(one: readonly unknown[], other: readonly unknown[]): boolean {
  if (one.length !== other.length) return false;
  for (let at = 0; at < one.length; at++) {
    if (one[at] !== other[at] && !isEqual(one[at], other[at])) return false;
  }
  return true;
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;
