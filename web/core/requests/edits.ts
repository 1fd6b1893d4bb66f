import { isEqual } from '../store/reuseEqual';

/**
 * The fields that the user has changed, as they are now: all that a save sends. What others have changed since the
 * editor opened stays theirs. A field that was typed into and emptied again is as it was.
 */
export const pickEdits = <T extends Record<string, unknown>>(before: Partial<T>, edited: T): Partial<T> => {
  const changed = Object.entries(edited).filter(
    ([field, value]) => !isEqual(value ?? '', before[field] ?? ''),
  );
  return Object.fromEntries(changed) as Partial<T>;
};

/** Whether an editor holds anything to save. */
export const hasEdits = <T extends Record<string, unknown>>(before: Partial<T>, edited: T) =>
  Object.keys(pickEdits(before, edited)).length > 0;
