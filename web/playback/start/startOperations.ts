import i18next from 'i18next';
import type { Playlist } from '../../core/playlists/playlistTypes';
import type { RootState } from '../../core/rootState';
import type { AppThunk } from '../../core/storeTypes';
import { showGeneralError, showWarningToast } from '../../core/toasts';
import { isExplicitTrack, isInternalTrackId } from '../../core/tracks/trackRules';
import { tracksApi } from '../../core/tracks/tracksApi';
import type { Track } from '../../core/tracks/trackTypes';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { fetchBatch } from './nextBatch';
import { contextTracksOffline, findLoadedTracks, isPlayingOffline } from './offlineContext';
import { setInstantPlayback, setRemoteDeviceMode } from '../state/playerChanges';
import { beginTurn, createPlayerOperation, type PlayerApi } from '../state/playerOperation';
import type { PlayRequest, StartedContext } from '../state/playerTypes';
import {
  isShuffledPlaylistContext,
  orderedPlaylistTracks,
  QUEUE_BATCH_SIZE,
  shouldSkipExplicit,
} from './playlistContext';
import { reportNowPlaying } from '../reports/reportNowPlaying';
import { distinctTracks, toQueued } from '../queue/queuedTracks';
import { beginQueueBy } from '../queue/queueOperations';
import { savePlaylistIndex } from './savePlaylistIndex';
import { buildShuffledQueue } from '../queue/shuffleCycle';
import { startOnDevice } from './startOnDevice';
import { changeZoneContext, hasContext } from './zoneContext';

/** The track at `index`, or when that is skipped the nearest that is not, between its neighbours. */
function splitAt(tracks: Track[], index: number, skipExplicit: boolean) {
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

/** The songs are the whole music; the service is only told what is heard. */
const startSongs = ({ mediaToPlay, index = 0, songs = [] }: PlayRequest, { getState }: PlayerApi) => ({
  context: mediaToPlay ?? null,
  ...splitAt(songs, index, shouldSkipExplicit(getState(), mediaToPlay)),
});

async function startOffline(context: MediaContext, index: number, api: PlayerApi): Promise<StartedContext> {
  const tracks = await contextTracksOffline(api.getState(), context);
  return { context, ...splitAt(tracks, index, false) };
}

/**
 * When the page shows the tracks of the context, the chosen one can sound before anybody is asked. What
 * follows is only certain in a playlist that plays in order.
 */
function findInstantMusic(state: RootState, context: MediaContext, index: number) {
  const tracks = findLoadedTracks(state, context);
  // A station's page shows samples: beyond them only the service knows.
  if (context.type === 'station' && index >= tracks.length) return { instant: null, following: [] };
  const wanted = index < tracks.length ? index : 0;
  const { current, queue } = splitAt(tracks, wanted, shouldSkipExplicit(state, context));
  const isOrdered = orderedPlaylistTracks(state, context) !== undefined;
  return { instant: current, following: isOrdered ? queue.slice(0, QUEUE_BATCH_SIZE) : [] };
}

/** When the service has nothing to go on with, the chosen track of the playlist is still known. */
async function findChosenTrack(playlist: Playlist | undefined, index: number, skipExplicit: boolean) {
  const id = playlist?.tracks[index];
  if (!id || !isInternalTrackId(id)) return null;
  const track = await tracksApi.getTrack(id).catch(() => null);
  return track && !(skipExplicit && isExplicitTrack(track)) ? toQueued(track) : null;
}

async function startInPage(
  zone: Zone,
  context: MediaContext,
  index: number,
  { getState, dispatch, assertWanted }: PlayerApi,
): Promise<StartedContext> {
  const { instant, following } = findInstantMusic(getState(), context, index);
  if (instant) {
    dispatch(setInstantPlayback({ currentTrack: instant, mediaToPlay: context, queue: following }));
    dispatch(reportNowPlaying(instant));
  }

  const isTold = await hasContext(zone, context);
  assertWanted();
  const [playlist] = await Promise.all([
    context.type === 'playlist' ? dispatch(savePlaylistIndex(context.id, index)) : undefined,
    isTold || dispatch(changeZoneContext(zone, context)),
  ]);
  assertWanted();
  const batch = await fetchBatch(getState(), { zone, context });
  assertWanted();

  const skipExplicit = shouldSkipExplicit(getState(), context);
  const current = instant ?? batch?.[0] ?? (await findChosenTrack(playlist, index, skipExplicit));
  if (!current && !batch) throw new Error('Nobody could say what to play');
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

/** The page makes the sound. */
async function startHere(zone: Zone | null, request: PlayRequest, api: PlayerApi): Promise<StartedContext> {
  const { mediaToPlay: context, index = 0, songs = [] } = request;
  const isOnDisk = context?.type === 'playlist' || context?.type === 'station';
  if (context && isOnDisk && isPlayingOffline()) return startOffline(context, index, api);
  if (songs.length > 0) return startSongs(request, api);
  if (context && zone) {
    return startInPage(zone, context, index, api).catch((error: unknown) => {
      api.assertWanted();
      showGeneralError();
      throw error;
    });
  }
  return { context: context ?? null, current: null, queue: [], lastPlayedTracks: [] };
}

export const startContext = createPlayerOperation(
  'startPlayingContext',
  async (request: PlayRequest, api): Promise<StartedContext> => {
    const { mediaToPlay: context, index = 0 } = request;
    const zone = selectCurrentZone(api.getState());
    if (context && zone && isStreamingDeviceZone(zone)) return startOnDevice(zone, context, index, api);
    // Its device may just have been taken away.
    if (api.getState().player.remoteDeviceMode) api.dispatch(setRemoteDeviceMode(false));
    const started = await startHere(zone, request, api);
    api.assertWanted();
    // A schedule outside its hours, a playlist that skips all of its tracks.
    if (zone && !started.current) showWarningToast(i18next.t('No songs available', { ns: 'station' }));
    return started;
  },
  {
    // A device takes media, not lists of tracks, and beside it the page stays silent.
    condition: ({ mediaToPlay, songs }, { getState }) => {
      if (mediaToPlay || !isStreamingDeviceZone(selectCurrentZone(getState()))) return true;
      if (songs) {
        const text = 'Previews are not available while a streaming device is connected.';
        showWarningToast(i18next.t(text, { ns: 'search' }));
      }
      return false;
    },
  },
);

/** Has the current zone play media, or the page a list of tracks. */
export const startPlayingContext =
  (request: PlayRequest): AppThunk<ReturnType<ReturnType<typeof startContext>>> =>
  (dispatch, getState) => {
    const run = dispatch(startContext(request));
    void run.then(outcome => {
      if (!startContext.fulfilled.match(outcome)) return;
      const { current, playedInstantly } = outcome.payload;
      if (current && !playedInstantly) dispatch(reportNowPlaying(current));
    });
    void dispatch(beginQueueBy(run));
    const { loading, queue } = getState().player;
    // When the page knows already what follows, nobody has to wait for the service to move on.
    beginTurn(loading || queue.length === 0 ? run : Promise.resolve());
    return run;
  };
