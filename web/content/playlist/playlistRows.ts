import { matches } from '../../core/comparable';
import { DEFAULT_PLAYLIST_COVER_IMAGE } from '../../core/config';
import type { WaitingTrack } from '../../core/playlists/playlistTypes';
import type { Track } from '../../core/tracks/trackTypes';
import { normalizeTrack } from '../../core/tracks/trackRecords';

const NOTHING = '-';

/** Converts a track that waits for its licence, so that a row can show it. */
export function drawWaitingTrack(waiting: WaitingTrack): Track {
  const { sourceId, meta } = waiting;
  return {
    ...normalizeTrack({ source: 'spotify', ...waiting, _id: sourceId, id: sourceId }),
    title: meta?.title || NOTHING,
    artistName: meta?.artist || NOTHING,
    releaseYear: Number.parseInt(meta?.releaseYear ?? '', 10) || 0,
    coverImage: meta?.coverImage || DEFAULT_PLAYLIST_COVER_IMAGE,
  };
}

export const findRows = (rows: Track[], search: string): Track[] =>
  search.trim() ? rows.filter(({ title, artistName }) => matches(search, title, artistName)) : rows;

/** Returns all ids of a playlist in a new order. Tracks that the page hasn't loaded are kept at the end. */
export function completeOrder(ordered: readonly Track[], before: readonly string[]): string[] {
  const ids = ordered.map(({ id }) => id);
  const moved = new Set(ids);
  return [...ids, ...before.filter(id => !moved.has(id))];
}
