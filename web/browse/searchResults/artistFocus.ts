import type { Track } from '../../core/tracks/trackTypes';
import { toKey } from '../seasonalRules';

const LOOKED_AT = 10;
const LEAST_TRACKS = 3;
const LEAST_SHARE = 0.6;

/** The artist that a search is about; null when it isn't about one. */
export function detectArtistFocus(text: string, tracks: readonly Pick<Track, 'artistName'>[]): string | null {
  const wanted = toKey(text);
  const names = tracks.slice(0, LOOKED_AT).map(({ artistName }) => artistName.trim());
  const matches = names.filter(
    name => name && (toKey(name).includes(wanted) || wanted.startsWith(toKey(name))),
  );
  if (!wanted || names.length < LEAST_TRACKS || matches.length < names.length * LEAST_SHARE) return null;
  const countOf = (name: string) => matches.filter(each => each === name).length;
  return matches.reduce((best, name) => (countOf(name) > countOf(best) ? name : best));
}
