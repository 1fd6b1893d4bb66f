import type { Track } from '../../core/tracks/trackTypes';

// Two versions of one song in a row sound like a mistake: other tracks are put between them.

/** Number of other tracks between two versions of a song. */
export const TITLE_SPACING = 5;

const SUFFIX = /(?<=.)\s*(?:[([]|\s[-–—]\s|\s(?:feat\.?|ft\.?|featuring)\s).*/isu;

/** Returns the same text for all versions of a song: "tide" for "Tide (Live)" and "Tide – Remix". */
export const normalizeTitleForSpacing = (title: string | undefined) =>
  (title ?? '')
    .trim()
    .replace(SUFFIX, '')
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/[^\p{L}\p{N}]+/gu, ' ')
    .trim();

/** The number of tracks after the last one with this title. */
function distanceOf(key: string, keys: string[]) {
  const last = key ? keys.lastIndexOf(key) : -1;
  return last < 0 ? Infinity : keys.length - 1 - last;
}

/** The last index in `keys`, from `first` on, where `key` isn't among the `spacing` titles before and after it. */
function findGap(key: string, keys: string[], first: number, spacing: number) {
  let place = keys.length - 1;
  while (place >= first) {
    const nearest = keys.lastIndexOf(key, place + spacing - 1);
    if (nearest < Math.max(0, place - spacing)) return place;
    place = nearest - spacing;
  }
  return undefined;
}

type Ordered<T> = { ordered: T[]; deferred: T[] };

/**
 * Orders tracks so that `spacing` others play between two with the same title, and keeps the given order otherwise.
 * The tracks of `recentTitles` play directly before these. Tracks that can't keep the distance are returned as
 * `deferred` or, if `relaxed`, put as far as possible from the same title.
 */
export function orderByTitleSpacing<T extends Track>(
  tracks: readonly T[],
  recentTitles: readonly string[],
  spacing: number,
  relaxed = false,
): Ordered<T> {
  const keys = recentTitles.map(normalizeTitleForSpacing);
  const first = keys.length;
  const remaining = tracks.map(track => ({ track, key: normalizeTitleForSpacing(track.title) }));
  const ordered: T[] = [];

  const place = (at: number, gap = keys.length) => {
    for (const { track, key } of remaining.splice(at, 1)) {
      ordered.splice(gap - first, 0, track);
      keys.splice(gap, 0, key);
    }
  };
  const placeInGap = () => {
    const left = remaining.map(({ key }) => key);
    // Tries each title once, not each track: a spa plays hundreds of tracks called "White Noise".
    for (const key of new Set(left)) {
      const gap = findGap(key, keys, first, spacing);
      if (gap === undefined) continue;
      place(left.indexOf(key), gap);
      return true;
    }
    return false;
  };

  while (remaining.length > 0) {
    const at = remaining.findIndex(({ key }) => distanceOf(key, keys) >= spacing);
    if (at >= 0) place(at);
    else if (!relaxed) break;
    else if (!placeInGap()) {
      const distances = remaining.map(({ key }) => distanceOf(key, keys));
      place(distances.indexOf(Math.max(...distances)));
    }
  }
  return { ordered, deferred: remaining.map(({ track }) => track) };
}

/** Returns all tracks, with `TITLE_SPACING` others between the same titles wherever possible. */
export const spreadTitles = <T extends Track>(tracks: readonly T[]) =>
  orderByTitleSpacing(tracks, [], TITLE_SPACING, true).ordered;

/** Returns the tracks that have enough distance. If none has: only the one that is farthest from the same title. */
export function orderWithSpacingOrFirst<T extends Track>(
  tracks: readonly T[],
  recentTitles: readonly string[],
  spacing: number,
): T[] {
  const { ordered } = orderByTitleSpacing(tracks, recentTitles, spacing);
  return ordered.length > 0
    ? ordered
    : orderByTitleSpacing(tracks, recentTitles, spacing, true).ordered.slice(0, 1);
}
