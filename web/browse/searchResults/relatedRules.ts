/*
 * Ranks by genre in two steps: `topGenres` reduces tracks to a few genre names, and
 * `recommendByGenres` scores items against such names. Both compare names in their `comparable`
 * form.
 */
import { comparable } from '../../core/comparable';
import type { Track } from '../../core/tracks/trackTypes';
import { getGenreNames, type GenreSource } from '../../media/mediaItem';

/** The most frequent genres of the first tracks. */
export function topGenres(
  tracks: readonly Pick<Track, 'genres' | 'genreTags'>[],
  first = 20,
  count = 3,
): string[] {
  const counts = new Map<string, number>();
  for (const { genres, genreTags } of tracks.slice(0, first)) {
    // The set makes a genre count once per track, even if it is in both lists.
    const names = new Set([...genres, ...genreTags].map(comparable).filter(Boolean));
    for (const name of names) counts.set(name, (counts.get(name) ?? 0) + 1);
  }
  // Equal counts are ordered by name, which keeps the result independent of the track order.
  return [...counts]
    .sort(([name, times], [otherName, otherTimes]) => otherTimes - times || name.localeCompare(otherName))
    .slice(0, count)
    .map(([name]) => name);
}

type Recommendable = GenreSource & { businessType?: string };

/**
 * The items that have at least one of the genres, best matches first. A matching business type counts like two genres.
 */
export function recommendByGenres<T extends Recommendable>(
  items: readonly T[],
  genres: readonly string[],
  { businessType = '', limit = 12 } = {},
): T[] {
  const wanted = comparable(businessType);
  const scoreOf = (item: T) => {
    const own = new Set(getGenreNames(item).map(comparable));
    const overlap = genres.filter(genre => own.has(comparable(genre))).length;
    const audience = comparable(item.businessType ?? '');
    // Either text may contain the other. Empty ones are ruled out first, as any text includes
    // them.
    const isMadeFor = wanted && audience && (audience.includes(wanted) || wanted.includes(audience));
    // One shared genre plus the audience gives 3 and beats two genres with 2; the audience alone
    // gives 0.
    return overlap > 0 && isMadeFor ? overlap + 2 : overlap;
  };
  return items
    .map(item => ({ item, score: scoreOf(item) }))
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score)
    .slice(0, limit)
    .map(({ item }) => item);
}
