import { findObstacle, withoutObstacles, type Listening } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import { toQueued } from '../queue/queuedTracks';
import type { PlayRequest } from '../state/playerTypes';

/** The place of the pressed track; the one it had when it was drawn, if the list holds it no more. */
export function findPressed(ids: readonly string[], { track, index = 0 }: PlayRequest) {
  if (!track || ids[index] === track.id) return index;
  const place = ids.indexOf(track.id);
  return place < 0 ? index : place;
}

/** The first from `index` on that may be heard; behind the end the list begins anew. */
function findPlayable(tracks: Track[], index: number, listening: Listening) {
  const isPlayable = (track: Track) => findObstacle(track, listening) === null;
  const following = tracks.findIndex((track, at) => at >= index && isPlayable(track));
  return following >= 0 ? following : tracks.findIndex(isPlayable);
}

/** The pressed track between so many neighbours; without one the list begins about `index`. */
export function splitAt(tracks: Track[], request: PlayRequest, listening: Listening, most = Infinity) {
  const ids = tracks.map(({ id }) => id);
  const place = request.track
    ? findPressed(ids, request)
    : findPlayable(tracks, request.index ?? 0, listening);
  const current = request.track ?? tracks[place];
  const arrange = (part: Track[]) => withoutObstacles(part, listening).map(toQueued);
  return {
    current: current ? toQueued(current) : null,
    queue: arrange(tracks.slice(place + 1, place + 1 + most)),
    lastPlayedTracks: arrange(tracks.slice(Math.max(place - most, 0), Math.max(place, 0))),
  };
}
