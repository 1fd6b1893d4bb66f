import { useEffect, useState } from 'react';

/** This limit starts again with each click. Without it, lists on unattended screens would keep their order for days. */
const MAX_KEPT_MS = 60_000;

type Hover = { ids: readonly string[]; sortedBy: string };

/**
 * Keeps the order of a list while the pointer is over it, for up to a minute, unless the user chooses another sort
 * order. Otherwise a click that changes an item could move it away, and the next click would hit another item.
 */
export function useOrderOnHover<T extends { id: string }>(sorted: readonly T[], sortedBy = '') {
  const [hover, setHover] = useState<Hover | null>(null);
  const byId = new Map(sorted.map(item => [item.id, item]));
  const kept = hover?.sortedBy === sortedBy ? hover.ids.flatMap(id => byId.get(id) ?? []) : [];
  const items = [...new Set([...kept, ...sorted])];
  const keep = () => setHover({ ids: items.map(({ id }) => id), sortedBy });
  useEffect(() => {
    if (!hover) return;
    // An open menu stays in its place, so the row that it belongs to must not move.
    const release = () => document.querySelector('.menu-shade') ?? setHover(null);
    const timer = setInterval(release, MAX_KEPT_MS);
    return () => clearInterval(timer);
  }, [hover]);
  return {
    items,
    // Not pointer events: on touch screens the pointer leaves as soon as the finger is lifted.
    hoverProps: {
      onMouseEnter: keep,
      onMouseDown: keep,
      onMouseLeave: () => setHover(null),
    },
  };
}
