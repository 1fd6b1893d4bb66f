import { searchable } from '../core/comparable';
import { pathTo, ROUTES } from '../core/pages/routes';
import type { Schedule } from '../core/schedules/scheduleTypes';
import { searchMatchScore } from '../core/search/searchRules';
import type { SearchItem } from '../core/search/searchTypes';

// The service can't search genres, moods, business types and schedules, so the page does.

/** `aliases` are other texts by which a search finds the item. */
export type CatalogCategory = {
  type: 'GENRE' | 'MOOD' | 'BUSINESS_TYPE';
  id: string;
  name: string;
  coverImage: string;
  aliases: string[];
};
export type CatalogSchedule = Schedule & { aliases: string[] };
export type CatalogItem = CatalogCategory | CatalogSchedule;

/** Whatever a search finds. */
export type FoundItem = CatalogCategory | SearchItem;

/** Categories only have a page: they can't be played and have no menu. */
export const isCatalogCategory = (item: FoundItem): item is CatalogCategory =>
  item.type === 'GENRE' || item.type === 'MOOD' || item.type === 'BUSINESS_TYPE';

/** The service lists "Smart Mood" among the moods, but it has no page. */
export const isSmartMood = (name: string) => ['smart mood', 'smart-mood'].includes(name.trim().toLowerCase());

/** Returns the same text for "Hip-Hop", "hip hop" and "hip_hop". */
export const normalizeCatalogText = (text: string) => searchable(text).replace(/[-_\s]+/g, '');

/** How well an item fits a search text, from 0 to 5. */
export function catalogMatchScore({ id, name, aliases }: CatalogItem, text: string): number {
  const compact = normalizeCatalogText(text);
  const scores = [name, id, ...aliases]
    .filter(candidate => candidate.trim())
    .flatMap(title => [
      searchMatchScore({ id, title }, text),
      searchMatchScore({ title: normalizeCatalogText(title) }, compact),
    ]);
  return Math.max(0, ...scores);
}

/** The items that fit, the best first. */
export const rankCatalogMatches = <T extends CatalogItem>(items: readonly T[], text: string): T[] =>
  items
    .map(item => ({ item, score: catalogMatchScore(item, text) }))
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score || a.item.name.localeCompare(b.item.name))
    .map(({ item }) => item);

/** A few matches of each kind. */
export function pickCatalogSuggestions(
  groups: readonly (readonly CatalogItem[])[],
  text: string,
  { perType = 2, limit = 6 } = {},
): CatalogItem[] {
  const counts: Record<string, number> = {};
  return rankCatalogMatches(groups.flat(), text)
    .filter(({ type }) => (counts[type] = (counts[type] ?? 0) + 1) <= perType)
    .slice(0, limit);
}

/** Returns the service's best result, unless an item of the catalogue fits better. */
export function chooseTopResult(
  served: SearchItem | null,
  catalogue: readonly CatalogItem[],
  text: string,
): FoundItem | null {
  const [best] = rankCatalogMatches(catalogue, text);
  if (!best) return served;
  return !served || catalogMatchScore(best, text) > searchMatchScore(served, text) ? best : served;
}

const CATALOG_ROUTES: Record<CatalogItem['type'], string> = {
  GENRE: ROUTES.GENRE,
  MOOD: ROUTES.MOOD,
  BUSINESS_TYPE: ROUTES.BUSINESS_TYPE,
  SCHEDULE: ROUTES.SCHEDULE,
};

export const getCatalogItemRoute = ({ type, id }: Pick<CatalogItem, 'type' | 'id'>) =>
  pathTo(CATALOG_ROUTES[type], id);

const toKey = ({ type, id }: { type: string; id: string }) => `${type}:${id}`;

/** The matches from the catalogue, then those of the service. */
export function mergeCatalogAndResults(
  items: readonly CatalogItem[],
  results: readonly SearchItem[],
): FoundItem[] {
  const known = new Set(items.map(toKey));
  return [...items, ...results.filter(item => !known.has(toKey(item)))];
}
