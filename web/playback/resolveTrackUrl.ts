import { isInternalTrackId } from '../core/tracks/trackRules';
import { tracksApi } from '../core/tracks/tracksApi';
import type { Track } from '../core/tracks/trackTypes';
import { isPlayingOffline } from './offlineContext';

/** The host's own scheme for tracks on disk. */
export const OFFLINE_TRACKS = 'orvalia-offline://tracks/';

/** Whether the service can say where the track plays from. */
export const isServedTrack = ({ id, source }: Track) => source !== 'spotify' && isInternalTrackId(id);

/** Addresses expire: this asks for a new one. Empty when there is nothing to play. */
export async function findFreshUrl(track: Track): Promise<string> {
  if (isPlayingOffline()) return OFFLINE_TRACKS + track.id;
  return isServedTrack(track) ? tracksApi.getTrackUrl(track.id) : '';
}

/** The playable address of a track; empty when there is none. */
export async function resolveTrackUrl(track: Track): Promise<string> {
  if (track.file && (track.isPreview || !isPlayingOffline())) return track.file;
  return findFreshUrl(track);
}
