import { comparable } from '../core/comparable';

export const includesName = (texts: readonly string[], wanted: string) =>
  texts.some(text => comparable(text) === comparable(wanted));

/** Returns the items of all seasons without duplicates, and the seasons that have items. */
export function collectSeasonal<Season, Item extends { id: string }>(
  seasons: readonly Season[],
  itemsOf: (season: Season) => readonly Item[],
) {
  const items = new Map<string, Item>();
  const matching = seasons.filter(season => {
    const found = itemsOf(season);
    for (const item of found) if (!items.has(item.id)) items.set(item.id, item);
    return found.length > 0;
  });
  return { items: [...items.values()], matching };
}
