/*
 * Judges by the first ten tracks whether a search text names an artist. Empty names count as
 * tracks but not as matches.
 */
import { searchable } from '../../core/comparable';
import type { Track } from '../../core/tracks/trackTypes';

const MAX_TRACKS = 10;
const MIN_TRACKS = 3;
const MIN_SHARE = 0.6;

/** The artist that a search is about; null when it isn't about one. */
export function detectArtistFocus(text: string, tracks: readonly Pick<Track, 'artistName'>[]): string | null {
  const wanted = searchable(text);
  const names = tracks.slice(0, MAX_TRACKS).map(({ artistName }) => artistName.trim());
  const matches = names.filter(
    name => name && (searchable(name).includes(wanted) || wanted.startsWith(searchable(name))),
  );
  // Of ten names six must match. An empty text has to stop here, because every name includes it.
  if (!wanted || names.length < MIN_TRACKS || matches.length < names.length * MIN_SHARE) return null;
  const counts = new Map<string, number>();
  const countOf = (name: string) => counts.get(name) ?? 0;
  return matches.reduce((best, name) => {
    counts.set(name, countOf(name) + 1);
    // A tie keeps the name that reached the count first.
    return countOf(name) > countOf(best) ? name : best;
  }, '');
}
