import { useState } from 'react';

type Hover = { ids: readonly string[]; sortedBy: string };

/**
 * Keeps the order of a list while the pointer is over it, unless the user chooses another sort order. Otherwise a click
 * that changes an item could move it away, and the next click would hit another item.
 */
export function useOrderOnHover<T extends { id: string }>(sorted: readonly T[], sortedBy = '') {
  const [hover, setHover] = useState<Hover | null>(null);
  const byId = new Map(sorted.map(item => [item.id, item]));
  const kept = hover?.sortedBy === sortedBy ? hover.ids.flatMap(id => byId.get(id) ?? []) : [];
  const items = [...new Set([...kept, ...sorted])];
  return {
    items,
    // Not pointer events: on touch screens the pointer leaves as soon as the finger is lifted.
    hoverProps: {
      onMouseEnter: () => setHover({ ids: items.map(({ id }) => id), sortedBy }),
      onMouseLeave: () => setHover(null),
    },
  };
}
