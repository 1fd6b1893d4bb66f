import { logError } from '../../core/log';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { getErrorStatus } from '../../core/service/apiError';
import { withTimeout, isServiceOut, NoResponseError } from '../../core/service/outages';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import type { RootState } from '../../core/store/rootState';
import { showGeneralError } from '../../core/toasts';
import { findObstacle, isInternalTrackId } from '../../core/tracks/trackRules';
import { tracksApi } from '../../core/tracks/tracksApi';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { toQueued } from '../queue/queuedTracks';
import { reportNowPlaying } from '../reports/reportNowPlaying';
import { setInstantPlayback } from '../state/playerChanges';
import type { PlayerApi } from '../state/playerOperation';
import type { PlayRequest, StartedContext } from '../state/playerTypes';
import { fetchBatch } from './nextBatch';
import { findLoadedTracks } from './offlineContext';
import { orderedPlaylistTracks, QUEUE_BATCH_SIZE, selectListening } from './playlistContext';
import { savePlaylistIndex } from './playlistIndex';
import { splitAt } from './splitAt';
import { storeUnsentMedia, sendZoneMedia } from './zoneContext';

/** Plays the tracks of a list that the user may hear. If they have clicked a banned one, all banned ones play, too. */
export function startSongs(request: PlayRequest, { getState }: PlayerApi): StartedContext {
  const { mediaToPlay, songs = [], track } = request;
  const listening = selectListening(getState(), mediaToPlay);
  const isBannedOne = track !== undefined && findObstacle(track, listening) === 'ban';
  return {
    context: mediaToPlay ?? null,
    ...splitAt(songs, request, isBannedOne ? { ...listening, banned: {} } : listening),
  };
}

/**
 * Returns the track that can play before any request: the clicked one, or the first that the page has loaded. The
 * tracks after it are only known if the playlist plays in order.
 */
function findInstantMusic(state: RootState, context: MediaContext, request: PlayRequest) {
  const tracks = findLoadedTracks(state, context);
  const { current, queue } = splitAt(tracks, request, selectListening(state, context), QUEUE_BATCH_SIZE);
  const isOrdered = orderedPlaylistTracks(state, context) !== undefined;
  return { instant: current, following: isOrdered ? queue : [] };
}

/** Used if the service returns no tracks: loads the track at `index` of the playlist's own list. */
async function findFirstTrack(state: RootState, context: MediaContext, playlist?: Playlist, index = 0) {
  const id = playlist?.tracks[index];
  if (!id || !isInternalTrackId(id)) return null;
  const track = await tracksApi.getTrack(id).catch(() => null);
  return track && findObstacle(track, selectListening(state, context)) === null ? toQueued(track) : null;
}

/** If the page already knows the track, it plays at once. The requests follow; when one fails, the track plays on. */
export async function startInPage(
  zone: Zone,
  context: MediaContext,
  request: PlayRequest,
  api: PlayerApi,
): Promise<StartedContext> {
  const { getState, dispatch, throwIfAborted } = api;
  const { instant, following } = findInstantMusic(getState(), context, request);
  if (instant) {
    dispatch(setInstantPlayback({ currentTrack: instant, mediaToPlay: context, queue: following }));
    // After an outage a start is retried, and the user may have paused the music by then.
    if (getState().player.playing) dispatch(reportNowPlaying(instant));
  }
  const started = { context, lastPlayedTracks: [], playedInstantly: instant !== null };

  const [told, saved] = await Promise.allSettled([
    sendZoneMedia(zone, context, api),
    context.type === 'playlist'
      ? withTimeout(savePlaylistIndex(context.id, request, api), TIMEOUT_MS.optional)
      : undefined,
  ]);
  throwIfAborted();
  if (told.status === 'rejected') {
    if (!instant || getErrorStatus(told.reason) === 404) throw told.reason;
    if (isServiceOut(told.reason)) dispatch(storeUnsentMedia(zone, context));
    else showGeneralError();
  }
  if (saved.status === 'rejected') logError('Failed to save the place in a playlist:', saved.reason);
  // Until the service has the new media and index, it would return other tracks.
  const isReady = told.status === 'fulfilled' && saved.status === 'fulfilled';
  if (instant && !isReady) return { ...started, current: instant, queue: null };

  const batch = await fetchBatch({ zone, context, upcoming: instant ? [instant] : [] }, api);
  if (instant) return { ...started, current: instant, queue: batch?.length === 0 ? following : batch };
  if (!batch) throw new NoResponseError();
  const [first, ...queue] = batch;
  const playlist = saved.status === 'fulfilled' ? saved.value : undefined;
  const current = first ?? (await findFirstTrack(getState(), context, playlist, request.index));
  return { ...started, current, queue };
}
