import { isEqual } from '../store/reuseEqual';

/**
 * The fields of an item to save. What the user left alone stays as it is `now`: another computer may have
 * changed it since the editor opened.
 */
export function keepOtherEdits<T extends Record<string, unknown>>(before: T, edited: T, now: T): T {
  const untouched = Object.keys(edited).filter(field => isEqual(edited[field], before[field]));
  // A field may be missing now, and is not sent then.
  return { ...edited, ...Object.fromEntries(untouched.map(field => [field, now[field]])) };
}
