import { findObstacle, withoutObstacles, type Listening } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import { toQueued } from '../queue/queuedTracks';
import type { PlayRequest } from '../state/playerTypes';

/** Index of the clicked track. If the list no longer contains it: the index that it had when the user clicked. */
export function findPressed(ids: readonly string[], { track, index = 0 }: PlayRequest) {
  if (!track || ids[index] === track.id) return index;
  const place = ids.indexOf(track.id);
  return place < 0 ? index : place;
}

/** Index of the first track from `index` on that the user may hear. After the end the search starts over. */
function findPlayable(tracks: Track[], index: number, listening: Listening) {
  const isPlayable = (track: Track) => findObstacle(track, listening) === null;
  const following = tracks.findIndex((track, at) => at >= index && isPlayable(track));
  return following >= 0 ? following : tracks.findIndex(isPlayable);
}

/**
 * Splits a list at the clicked track or, without one, at the first playable track from `index` on. The queue and the
 * history get `limit` tracks at most.
 */
export function splitAt(tracks: Track[], request: PlayRequest, listening: Listening, limit = Infinity) {
  const ids = tracks.map(({ id }) => id);
  const place = request.track
    ? findPressed(ids, request)
    : findPlayable(tracks, request.index ?? 0, listening);
  const current = request.track ?? tracks[place];
  const arrange = (part: Track[]) => withoutObstacles(part, listening).map(toQueued);
  return {
    current: current ? toQueued(current) : null,
    queue: arrange(tracks.slice(place + 1, place + 1 + limit)),
    lastPlayedTracks: arrange(tracks.slice(Math.max(place - limit, 0), Math.max(place, 0))),
  };
}
