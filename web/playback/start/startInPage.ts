import type { Playlist } from '../../core/playlists/playlistTypes';
import { inTime, isServiceOut, NoAnswer } from '../../core/service/outages';
import type { RootState } from '../../core/store/rootState';
import { findObstacle, isInternalTrackId, type Listening } from '../../core/tracks/trackRules';
import { tracksApi } from '../../core/tracks/tracksApi';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { distinctTracks, toQueued } from '../queue/queuedTracks';
import { buildShuffledQueue } from '../queue/shuffleCycle';
import { reportNowPlaying } from '../reports/reportNowPlaying';
import { setInstantPlayback } from '../state/playerChanges';
import type { PlayerApi } from '../state/playerOperation';
import type { PlayRequest, StartedContext } from '../state/playerTypes';
import { fetchBatch } from './nextBatch';
import { findLoadedTracks } from './offlineContext';
import {
  isShuffledPlaylistContext,
  orderedPlaylistTracks,
  QUEUE_BATCH_SIZE,
  selectListening,
} from './playlistContext';
import { savePlaylistIndex } from './savePlaylistIndex';
import { splitAt } from './splitAt';
import { changeZoneContext, hasContext, oweContext } from './zoneContext';

/**
 * A track that was pressed, or that the page shows as the first, can sound before anybody is asked. What
 * follows is only certain in a playlist that plays in order.
 */
function findInstantMusic(state: RootState, context: MediaContext, request: PlayRequest) {
  const tracks = findLoadedTracks(state, context);
  const { current, queue } = splitAt(tracks, request, selectListening(state, context), QUEUE_BATCH_SIZE);
  const isOrdered = orderedPlaylistTracks(state, context) !== undefined;
  return { instant: current, following: isOrdered ? queue : [] };
}

/** When the service has nothing to go on with, the playlist's own list is still known. */
async function findFirstTrack(playlist: Playlist | undefined, index: number, listening: Listening) {
  const id = playlist?.tracks[index];
  if (!id || !isInternalTrackId(id)) return null;
  const track = await tracksApi.getTrack(id).catch(() => null);
  return track && findObstacle(track, listening) === null ? toQueued(track) : null;
}

export async function startInPage(
  zone: Zone,
  context: MediaContext,
  request: PlayRequest,
  { getState, dispatch, assertWanted }: PlayerApi,
): Promise<StartedContext> {
  const { instant, following } = findInstantMusic(getState(), context, request);
  if (instant) {
    dispatch(setInstantPlayback({ currentTrack: instant, mediaToPlay: context, queue: following }));
    dispatch(reportNowPlaying(instant));
  }

  const isTold = await dispatch(hasContext(zone, context));
  assertWanted();
  let playlist: Playlist | undefined;
  try {
    [playlist] = await Promise.all([
      context.type === 'playlist' ? inTime(dispatch(savePlaylistIndex(context.id, request))) : undefined,
      isTold || dispatch(changeZoneContext(zone, context)),
    ]);
  } catch (error) {
    assertWanted();
    if (!instant || !isServiceOut(error)) throw error;
    // It sounds already: the rest is told and asked for when the queue is filled.
    dispatch(oweContext(zone, context));
    return { context, current: instant, queue: null, lastPlayedTracks: [], playedInstantly: true };
  }
  assertWanted();
  const batch = await fetchBatch(getState(), { zone, context });
  assertWanted();

  const listening = selectListening(getState(), context);
  const current = instant ?? batch?.[0] ?? (await findFirstTrack(playlist, request.index ?? 0, listening));
  if (!current && !batch) throw new NoAnswer();
  const others = batch?.length ? batch.filter(({ id }) => id !== current?.id) : following;
  const distinct = context.type === 'playlist' ? distinctTracks(others) : others;
  const isShuffled = current && isShuffledPlaylistContext(getState(), context);
  const queue = isShuffled ? dispatch(buildShuffledQueue([current], distinct, true)).map(toQueued) : distinct;
  return {
    context,
    current,
    queue: batch || queue.length > 0 ? queue : null,
    lastPlayedTracks: [],
    playedInstantly: instant !== null,
  };
}
