import i18next from 'i18next';
import { getErrorStatus } from '../../core/apiError';
import { isDesktopApp } from '../../core/config';
import { BANNED_TRACKS_ID } from '../../core/library/libraryRules';
import { selectIsTrackBanned } from '../../core/library/librarySelectors';
import { doubtService, isCutOff } from '../../core/network';
import type { RootState } from '../../core/rootState';
import type { AppThunk } from '../../core/storeTypes';
import { showGeneralError, showWarningToast } from '../../core/toasts';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { fetchUserZones } from '../../core/zones/zonesOperations';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { beginQueueBy } from '../queue/queueOperations';
import { reportNowPlaying } from '../reports/reportNowPlaying';
import { setRemoteDeviceMode } from '../state/playerChanges';
import { beginTurn, createPlayerOperation, type PlayerApi } from '../state/playerOperation';
import { isRemotePlaybackActive } from '../state/playerSelectors';
import type { PlayRequest, StartedContext } from '../state/playerTypes';
import { contextTracksOffline, findLoadedTracks } from './offlineContext';
import { inTime, isServiceOut, nextTry } from './patience';
import { isShuffledPlaylistContext, shouldSkipExplicit } from './playlistContext';
import { splitAt } from './splitAt';
import { startInPage } from './startInPage';
import { startOnDevice } from './startOnDevice';
import { oweContext, payContext } from './zoneContext';

/** A start that takes longer lets the music that still plays move on. */
const LONGEST_TURN_MS = 5_000;

/** Music that lies on this computer should not wait long for a service that can't be reached. */
const DOUBT_AFTER_MS = 2_000;

const warnOfSilence = () => showWarningToast(i18next.t('No songs available', { ns: 'station' }));

/**
 * The songs are the whole music; the service is only told what is heard. Whoever chooses a banned one wants the
 * others too.
 */
function startSongs({ mediaToPlay, index = 0, songs = [] }: PlayRequest, { getState }: PlayerApi) {
  const isWelcome = ({ id }: { id: string }) => !selectIsTrackBanned(getState(), id);
  const chosen = songs[index];
  const played = chosen && isWelcome(chosen) ? songs.filter(isWelcome) : songs;
  const place = chosen ? played.indexOf(chosen) : index;
  return {
    context: mediaToPlay ?? null,
    ...splitAt(played, place, shouldSkipExplicit(getState(), mediaToPlay)),
  };
}

async function startOffline(
  zone: Zone | null,
  context: MediaContext,
  index: number | undefined,
  { getState, dispatch, assertWanted }: PlayerApi,
): Promise<StartedContext> {
  const chosen = index === undefined ? undefined : findLoadedTracks(getState(), context)[index];
  let tracks = await contextTracksOffline(getState(), context, chosen?.id);
  assertWanted();
  // Shuffled, or without those that are skipped, it has another place than on screen.
  let place = chosen ? tracks.findIndex(({ id }) => id === chosen.id) : (index ?? 0);
  if (isShuffledPlaylistContext(getState(), context)) {
    tracks = [...tracks.slice(place), ...tracks.slice(0, place)];
    place = 0;
  }
  const music = splitAt(tracks, place, false);
  if (!music.current) {
    warnOfSilence();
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

/** Whoever chooses no certain track hears none that is banned. */
function findFirstPlace(state: RootState, context: MediaContext) {
  if (context.id === BANNED_TRACKS_ID) return 0;
  const place = findLoadedTracks(state, context).findIndex(({ id }) => !selectIsTrackBanned(state, id));
  return Math.max(place, 0);
}

/** The page makes the sound. */
async function startHere(request: PlayRequest, api: PlayerApi, tries = 0): Promise<StartedContext> {
  const { mediaToPlay: context, index, songs = [] } = request;
  const zone = selectCurrentZone(api.getState());
  const isOnDisk = isDesktopApp() && (context?.type === 'playlist' || context?.type === 'station');
  if (context && isOnDisk && isCutOff()) return startOffline(zone, context, index, api);
  if (songs.length > 0) return startSongs(request, api);
  if (!context || !zone) return { context: context ?? null, current: null, queue: [], lastPlayedTracks: [] };
  const doubt = setTimeout(() => isOnDisk && doubtService(), DOUBT_AFTER_MS);
  try {
    return await startInPage(zone, context, index ?? findFirstPlace(api.getState(), context), api);
  } catch (error) {
    if (getErrorStatus(error) === 404 && (await api.dispatch(findOtherZone(zone)))) {
      void api.dispatch(startPlayingContext(request));
    }
    api.assertWanted();
    if (!isServiceOut(error)) {
      showGeneralError();
      throw error;
    }
  } finally {
    clearTimeout(doubt);
  }
  // What played before goes on meanwhile.
  if (!isOnDisk || !isCutOff()) await nextTry(tries);
  api.assertWanted();
  return startHere(request, api, tries + 1);
}

export const startContext = createPlayerOperation(
  'startPlayingContext',
  async (request: PlayRequest, api): Promise<StartedContext> => {
    const { mediaToPlay: context, index = 0 } = request;
    const zone = selectCurrentZone(api.getState());
    if (context && zone && isStreamingDeviceZone(zone)) return startOnDevice(zone, context, index, api);
    // Its device may just have been taken away.
    if (api.getState().player.remoteDeviceMode) api.dispatch(setRemoteDeviceMode(false));
    const started = await startHere(request, api);
    api.assertWanted();
    // A schedule outside its hours, a playlist that skips all of its tracks.
    if (zone && !started.current) warnOfSilence();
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
  (request: PlayRequest): AppThunk<ReturnType<ReturnType<typeof startContext>>> =>
  (dispatch, getState) => {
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
    beginTurn(loading || queue.length === 0 ? inTime(run, LONGEST_TURN_MS) : Promise.resolve());
    return run;
  };
