import i18next from 'i18next';
import { isDesktopApp } from '../../core/config';
import { startLatest } from '../../core/requests/latest';
import { getErrorStatus } from '../../core/service/apiError';
import { isCutOff } from '../../core/service/network';
import { inTime, isServiceOut, nextTry } from '../../core/service/outages';
import { PATIENCE_MS } from '../../core/service/patience';
import type { AppThunk } from '../../core/store/storeTypes';
import { showGeneralError, showWarningToast } from '../../core/toasts';
import { findObstacle } from '../../core/tracks/trackRules';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { fetchUserZones, findPendingChoice } from '../../core/zones/zonesOperations';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { MediaContext, MediaContextType, Zone } from '../../core/zones/zoneTypes';
import { beginQueueBy } from '../queue/refillQueue';
import { reportNowPlaying } from '../reports/reportNowPlaying';
import { keepPlace } from '../schedule/enterSlot';
import { setRemoteDeviceMode } from '../state/playerChanges';
import { beginTurn, createPlayerOperation, type PlayerApi } from '../state/playerOperation';
import { isRemotePlaybackActive } from '../state/playerSelectors';
import type { PlayRequest, StartedContext } from '../state/playerTypes';
import { fetchBatch } from './nextBatch';
import { contextTracksOffline, findPlayableOffline } from './offlineContext';
import { isShuffledPlaylistContext, selectListening } from './playlistContext';
import { splitAt } from './splitAt';
import { startInPage } from './startInPage';
import { startOnDevice } from './startOnDevice';
import { findRefusal, isSongRefused, SONG_REFUSAL, tellObstacle, tellSilence } from './tellObstacle';
import { oweContext, payContext } from './zoneContext';

/**
 * The songs are the whole music; the service is only told what is heard. Whoever chooses a banned one wants the
 * others too.
 */
function startSongs(request: PlayRequest, { getState }: PlayerApi) {
  const { mediaToPlay, songs = [], track } = request;
  const listening = selectListening(getState(), mediaToPlay);
  const isBannedOne = track !== undefined && findObstacle(track, listening) === 'ban';
  return {
    context: mediaToPlay ?? null,
    ...splitAt(songs, request, isBannedOne ? { ...listening, banned: {} } : listening),
  };
}

async function startOffline(
  zone: Zone | null,
  context: MediaContext,
  request: PlayRequest,
  { getState, dispatch, assertWanted }: PlayerApi,
): Promise<StartedContext> {
  if (zone && context.type === 'schedule') {
    const batch = await fetchBatch(getState(), { zone, context });
    assertWanted();
    dispatch(oweContext(zone, context));
    const [current = null, ...queue] = batch ?? [];
    return { context, current, queue: batch && queue, lastPlayedTracks: [] };
  }
  const { track } = request;
  let tracks = await contextTracksOffline(getState(), context, track?.id);
  if (!track) tracks = await findPlayableOffline(getState(), tracks);
  assertWanted();
  // All others follow it.
  if (track && isShuffledPlaylistContext(getState(), context))
    tracks = [track, ...tracks.filter(({ id }) => id !== track.id)];
  const music = splitAt(tracks, request, selectListening(getState(), context));
  if (!music.current) {
    tellSilence(getState(), context);
    throw new Error('There is no copy on this computer');
  }
  if (zone) dispatch(oweContext(zone, context));
  return { context, ...music, queue: music.queue.length > 0 ? music.queue : null };
}

/** Whether another zone has taken the place of this one, which was deleted elsewhere. */
const findOtherZone =
  ({ id }: Zone): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    await dispatch(fetchUserZones());
    const current = selectCurrentZone(getState());
    return current !== null && current.id !== id;
  };

const KEPT_TYPES: readonly string[] = ['playlist', 'station', 'schedule'] satisfies MediaContextType[];

/** The page makes the sound. */
async function startHere(request: PlayRequest, api: PlayerApi, tries = 0): Promise<StartedContext> {
  const { mediaToPlay: context, songs = [] } = request;
  const zone = selectCurrentZone(api.getState());
  const isOnDisk = isDesktopApp() && context !== undefined && KEPT_TYPES.includes(context.type);
  if (context && isOnDisk && isCutOff()) return startOffline(zone, context, request, api);
  if (songs.length > 0) return startSongs(request, api);
  if (!context || !zone) return { context: context ?? null, current: null, queue: [], lastPlayedTracks: [] };
  try {
    return await startInPage(zone, context, request, api);
  } catch (error) {
    if (getErrorStatus(error) === 404 && (await api.dispatch(findOtherZone(zone)))) {
      void api.dispatch(startPlayingContext(request));
    }
    api.assertWanted();
    if (!isServiceOut(error)) {
      showGeneralError();
      throw error;
    }
  }
  // What played before goes on meanwhile.
  if (!isOnDisk || !isCutOff()) await nextTry(tries);
  api.assertWanted();
  return startHere(request, api, tries + 1);
}

export const startContext = createPlayerOperation(
  'startPlayingContext',
  async (request: PlayRequest, api): Promise<StartedContext> => {
    const { mediaToPlay: context } = request;
    const zone = selectCurrentZone(api.getState());
    if (context && zone && isStreamingDeviceZone(zone)) return startOnDevice(zone, context, request, api);
    // Its device may just have been taken away.
    if (api.getState().player.remoteDeviceMode) api.dispatch(setRemoteDeviceMode(false));
    const started = await startHere(request, api);
    api.assertWanted();
    if (zone && !started.current) tellSilence(api.getState(), started.context);
    return started;
  },
  {
    // Beside a device the page stays silent.
    condition: (request, { getState }) => {
      if (request.mediaToPlay || !isStreamingDeviceZone(selectCurrentZone(getState()))) return true;
      if (isSongRefused(getState(), request)) showWarningToast(i18next.t(SONG_REFUSAL, { ns: 'playingBar' }));
      return false;
    },
  },
);

/** After a start that failed in part the zone may have other music than what plays on here. */
const returnToMusic = (): AppThunk => (dispatch, getState) => {
  const { mediaToPlay } = getState().player;
  const zone = selectCurrentZone(getState());
  if (!zone || !mediaToPlay || isRemotePlaybackActive(getState())) return;
  dispatch(oweContext(zone, mediaToPlay));
  // A refill tries again.
  dispatch(payContext(zone)).catch(() => {});
};

/** Has the current zone play media, or the page a list of tracks. */
export const startPlayingContext =
  (request: PlayRequest): AppThunk<Promise<unknown>> =>
  dispatch => {
    const choice = findPendingChoice();
    if (!choice) return dispatch(startInZone(request));
    const isWanted = startLatest('music for the chosen zone');
    return choice.then(() => (isWanted() ? dispatch(startInZone(request)) : undefined));
  };

const startInZone =
  ({ songs, index, ...media }: PlayRequest): AppThunk<Promise<unknown>> =>
  (dispatch, getState) => {
    const track = media.track ?? (index === undefined ? undefined : songs?.[index]);
    const request = { ...media, songs, index, track };
    const refusal = track && findRefusal(getState(), track, media.mediaToPlay);
    if (refusal) {
      tellObstacle(refusal);
      return Promise.resolve();
    }
    dispatch(keepPlace());
    const run = dispatch(startContext(request));
    void run.then(outcome => {
      if (startContext.fulfilled.match(outcome)) {
        const { current, playedInstantly } = outcome.payload;
        if (current && !playedInstantly) dispatch(reportNowPlaying(current));
      } else if (!outcome.meta.aborted) {
        dispatch(returnToMusic());
      }
    });
    void dispatch(beginQueueBy(run));
    const { loading, queue } = getState().player;
    // When the page knows already what follows, nobody has to wait for the service to move on.
    beginTurn(loading || queue.length === 0 ? inTime(run, PATIENCE_MS.extra) : Promise.resolve());
    return run;
  };
