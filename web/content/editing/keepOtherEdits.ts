import { isEqual } from '../../core/reuseEqual';

/**
 * The fields of an item to save. What the user left alone stays as it is `now`: another computer may have
 * changed it since the editor opened.
 */
export function keepOtherEdits<T extends Record<string, unknown>>(before: T, edited: T, now: T): T {
  const untouched = Object.entries(now).filter(([field]) => isEqual(edited[field], before[field]));
  return { ...edited, ...Object.fromEntries(untouched) };
}
