import { useState } from 'react';

const NONE: ReadonlySet<string> = new Set();

/**
 * The rows of a list that have just come into it: those that were added, or the one that took another's
 * place. When the whole list is another one, nothing moves.
 */
export function useEnterAnimation(ids: readonly string[]): ReadonlySet<string> {
  const [before, setBefore] = useState({ ids, entered: NONE });
  if (before.ids.join() === ids.join()) return before.entered;

  const added = ids.filter(id => !before.ids.includes(id));
  const hasLost = before.ids.some(id => !ids.includes(id));
  const isEntrance = added.length > 0 && (!hasLost || added.length === 1);
  const entered = isEntrance ? new Set(added) : before.entered;
  setBefore({ ids, entered });
  return entered;
}
