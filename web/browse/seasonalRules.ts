import type { BusinessType } from '../core/enums/enumTypes';

export const toKey = (text: string) => text.trim().toLowerCase();

export const hasKey = (texts: readonly string[], wanted: string) =>
  texts.some(text => toKey(text) === toKey(wanted));

/** The type that an address or a record names, be it by a former name or in other letters. */
export const resolveBusinessType = (types: readonly BusinessType[], id: string) =>
  types.find(({ name, oldName }) =>
    [name, oldName].some(text => text !== undefined && toKey(text) === toKey(id)),
  );

/** The items of all seasons, each once, and the seasons that have any. */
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
