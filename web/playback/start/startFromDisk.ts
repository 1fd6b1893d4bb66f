import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import type { PlayerApi } from '../state/playerOperation';
import type { PlayRequest, StartedContext } from '../state/playerTypes';
import { fetchBatch } from './nextBatch';
import { contextTracksOffline, findPlayableOffline } from './offlineContext';
import { isShuffledPlaylistContext, selectListening } from './playlistContext';
import { splitAt } from './splitAt';
import { showWhyNothingPlays } from './obstacleToasts';
import { storeUnsentMedia } from './zoneContext';

async function findMusic(
  zone: Zone | null,
  context: MediaContext,
  request: PlayRequest,
  api: PlayerApi,
  isRetry: boolean,
) {
  if (zone && context.type === 'schedule') {
    const batch = await fetchBatch({ zone, context }, api);
    if (!batch && isRetry) return null;
    const [current = null, ...queue] = batch ?? [];
    return { current, queue, lastPlayedTracks: [] };
  }
  const state = api.getState();
  const { track } = request;
  let tracks = await contextTracksOffline(state, context, track?.id);
  if (!track) tracks = await findPlayableOffline(state, tracks);
  // The clicked track plays first, then all others.
  else if (isShuffledPlaylistContext(state, context))
    tracks = [track, ...tracks.filter(({ id }) => id !== track.id)];
  const music = splitAt(tracks, request, selectListening(state, context));
  if (music.current) return music;
  if (zone && isRetry) {
    const [current, ...queue] = (await fetchBatch({ zone, context }, api)) ?? [];
    return current ? { current, queue, lastPlayedTracks: [] } : null;
  }
  showWhyNothingPlays(state, context);
  throw new Error('There is no copy on this computer');
}

/**
 * Offline: plays downloaded tracks, and stores the media to send them to the service later. A station or playlist that
 * is not downloaded doesn't play. But in a retry, the user has clicked before the outage was detected: then any
 * downloads play until the service is back. Without any, this resolves to null, and the start has to be retried.
 */
export async function startFromDisk(
  zone: Zone | null,
  context: MediaContext,
  request: PlayRequest,
  api: PlayerApi,
  isRetry: boolean,
): Promise<StartedContext | null> {
  const found = await findMusic(zone, context, request, api, isRetry);
  api.throwIfAborted();
  if (!found) return null;
  const { queue, ...music } = found;
  if (zone) api.dispatch(storeUnsentMedia(zone, context));
  return { context, ...music, queue: queue.length > 0 ? queue : null };
}
