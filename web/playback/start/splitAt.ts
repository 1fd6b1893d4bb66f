import { isExplicitTrack } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import { toQueued } from '../queue/queuedTracks';

/** The track at `index`, or when that is skipped the nearest that is not, between its neighbours. */
export function splitAt(tracks: Track[], index: number, skipExplicit: boolean) {
  const isPlayable = (track: Track) => !skipExplicit || !isExplicitTrack(track);
  const wanted = Math.min(Math.max(index, 0), tracks.length - 1);
  const following = tracks.findIndex((track, at) => at >= wanted && isPlayable(track));
  const place = following >= 0 ? following : tracks.findLastIndex(isPlayable);
  const current = tracks[place];
  return {
    current: current ? toQueued(current) : null,
    queue: tracks
      .slice(place + 1)
      .filter(isPlayable)
      .map(toQueued),
    lastPlayedTracks: tracks.slice(0, Math.max(place, 0)).filter(isPlayable).map(toQueued),
  };
}
