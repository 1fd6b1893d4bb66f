import { useState } from 'react';

const NONE: ReadonlySet<string> = new Set();

/**
 * Returns the ids of rows that have just entered a list: added ones, or a single one that has replaced another. If the
 * whole list has changed, no row is animated.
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
