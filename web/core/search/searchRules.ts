import { searchable } from '../comparable';
import { isExternalTrack } from '../tracks/trackRules';
import type { Track } from '../tracks/trackTypes';
import type { Rankable } from './searchTypes';

/** At most this many tracks of other catalogues are shown above our own. */
const MAX_OUTSIDE_TRACKS = 4;

const readTexts = (item: Rankable) => ({
  titles: [searchable(item.title || item.name), searchable(item.id)],
  artist: searchable(item.artistName),
});

/** How well a record fits a query, from 0 to 5. */
export function searchMatchScore(item: Rankable, query: string): number {
  const text = searchable(query);
  if (!text) return 0;
  const { titles, artist } = readTexts(item);
  if (titles.includes(text)) return 5;
  if (artist === text) return 4;
  if (titles.some(title => title.startsWith(text))) return 3;
  if (titles.some(title => title.includes(text))) return 2;
  return artist.includes(text) ? 1 : 0;
}

/** The tracks of other catalogues that match better than all of ours, best first. */
function findBetterOutside<T extends Rankable>(
  outside: readonly T[],
  own: readonly Rankable[],
  query: string,
) {
  const bestOwn = Math.max(-1, ...own.map(item => searchMatchScore(item, query)));
  return outside
    .map(item => ({ item, score: searchMatchScore(item, query) }))
    .filter(({ score }) => score > bestOwn)
    .sort((a, b) => b.score - a.score)
    .map(({ item }) => item);
}

/**
 * Joins the results of two searches without duplicates. Tracks of other catalogues come first if they match better than
 * all of ours. Otherwise they are left out, because most of them can't be played yet.
 */
export function mergeExternalTitles(
  primary: readonly Track[],
  secondary: readonly Track[],
  query: string,
): Track[] {
  const ids = new Set(primary.map(track => track.id));
  const merged = [...primary, ...secondary.filter(track => !track.id || !ids.has(track.id))];
  const own = merged.filter(track => !isExternalTrack(track));
  if (own.length === merged.length) return merged;
  return [
    ...findBetterOutside(merged.filter(isExternalTrack), own, query).slice(0, MAX_OUTSIDE_TRACKS),
    ...own,
  ];
}

/** Moves tracks of other catalogues to the top if they match better than all of ours. Nothing is removed. */
export function promoteExternalMatches<T extends Rankable>(items: T[], query: string): T[] {
  const own = items.filter(item => !isExternalTrack(item));
  if (own.length === 0 || own.length === items.length) return items;
  const promoted = findBetterOutside(items.filter(isExternalTrack), own, query);
  if (promoted.length === 0) return items;
  const moved = new Set(promoted);
  return [...promoted, ...items.filter(item => !moved.has(item))];
}

/** Returns the item with the highest score. If nothing matches, it is the first one. */
export function pickTopResult<T extends Rankable>(candidates: readonly T[], query: string): T | null {
  const [first = null] = candidates;
  let best = first;
  let bestScore = 0;
  for (const candidate of candidates) {
    const score = searchMatchScore(candidate, query);
    if (score > bestScore) [best, bestScore] = [candidate, score];
  }
  return best;
}
