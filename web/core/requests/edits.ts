import { isEqual } from '../store/reuseEqual';

/**
 * Returns the fields that the user has changed. A save only sends these, because other users may have changed the rest.
 * An empty string counts as a missing value.
 */
export const pickEdits = <T extends Record<string, unknown>>(before: Partial<T>, edited: T): Partial<T> => {
  const changed = Object.entries(edited).filter(
    ([field, value]) => !isEqual(value ?? '', before[field] ?? ''),
  );
  return Object.fromEntries(changed) as Partial<T>;
};

export const hasEdits = <T extends Record<string, unknown>>(before: Partial<T>, edited: T) =>
  Object.keys(pickEdits(before, edited)).length > 0;
