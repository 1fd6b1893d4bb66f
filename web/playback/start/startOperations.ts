import i18next from 'i18next';
import { reloadLibrary } from '../../core/library/libraryOperations';
import { getErrorStatus } from '../../core/service/apiError';
import { isDesktopOffline } from '../../core/service/network';
import { isServiceOut, waitForRetry } from '../../core/service/outages';
import type { AppThunk } from '../../core/store/storeTypes';
import { showGeneralError, showWarningToast } from '../../core/toasts';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { fetchUserZones, findPendingChoice } from '../../core/zones/zonesOperations';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { Zone } from '../../core/zones/zoneTypes';
import { fetchNewTracksForQueue, fillQueue } from '../queue/refillQueue';
import { reportNowPlaying } from '../reports/reportNowPlaying';
import { saveSlotPlaylistIndex } from '../schedule/enterSlot';
import { applyResumePlaying, removeTracksFromQueue, setRemoteDeviceMode } from '../state/playerChanges';
import { createPlayerOperation, type PlayerApi } from '../state/playerOperation';
import { isLastKnownTrack } from '../state/playerStateRules';
import type { PlayerState, PlayRequest, StartedContext } from '../state/playerTypes';
import { lastPress, newPress, type Press } from './press';
import { startFromDisk } from './startFromDisk';
import { startInPage, startSongs } from './startInPage';
import { startOnDevice } from './startOnDevice';
import { findPlayObstacle, SONG_REFUSAL, showObstacle, showWhyNothingPlays } from './obstacleToasts';

/** Reloads the zones. Resolves to true if this zone was deleted, so that another one has become the current zone. */
const findOtherZone =
  ({ id }: Zone): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    await dispatch(fetchUserZones());
    const current = selectCurrentZone(getState());
    return current !== null && current.id !== id;
  };

/** Starts music in this page. During an outage the previous music plays on, and the start is retried. */
async function startHere(request: PlayRequest, press: Press, api: PlayerApi): Promise<StartedContext> {
  const { mediaToPlay: context, songs = [] } = request;
  for (let tries = 0; ; tries += 1) {
    const zone = selectCurrentZone(api.getState());
    if (context && isDesktopOffline()) {
      const started = await startFromDisk(zone, context, request, api, tries > 0);
      if (started) return started;
      await waitForRetry(tries);
      api.throwIfAborted();
      continue;
    }
    if (!context || !zone || songs.length > 0) return startSongs(request, api);
    try {
      return await startInPage(zone, context, request, api);
    } catch (error) {
      if (getErrorStatus(error) === 404 && (await api.dispatch(findOtherZone(zone))))
        void api.dispatch(startPlayingContext(request, press));
      api.throwIfAborted();
      if (!isServiceOut(error)) {
        showGeneralError();
        throw error;
      }
    }
    if (isDesktopOffline()) continue;
    const { currentTrack, mediaToPlay, playWhenReady } = api.getState().player;
    // If the current track belongs to the same media, it plays until the retry.
    const isThere = currentTrack !== null && !currentTrack.isPreview && mediaToPlay?.id === context.id;
    if (isThere && playWhenReady) api.dispatch(applyResumePlaying());
    await waitForRetry(tries);
    api.throwIfAborted();
    // The queue may run empty during the wait. The service may return tracks even if it can't change the zone.
    if (isLastKnownTrack(api.getState().player)) await api.dispatch(fetchNewTracksForQueue());
  }
}

/** Used if the user has started a track while the new music was loading: the new music follows that track. */
const followCurrent = (
  { current, queue, ...started }: StartedContext,
  { currentTrack }: PlayerState,
): StartedContext => ({
  ...started,
  current: currentTrack,
  queue: current ? [current, ...(queue ?? [])] : queue,
  playedInstantly: true,
});

export const startContext = createPlayerOperation(
  'startPlayingContext',
  async (request: PlayRequest, api): Promise<StartedContext> => {
    const { getState, dispatch, throwIfAborted } = api;
    const { mediaToPlay: context } = request;
    const { queue, remoteDeviceMode } = getState().player;
    const zone = selectCurrentZone(getState());
    if (context && zone && isStreamingDeviceZone(zone)) return startOnDevice(zone, context, request, api);
    // The zone may just have lost its device.
    if (remoteDeviceMode) dispatch(setRemoteDeviceMode(false));
    const press = lastPress();
    const started = await startHere(request, press, api);
    throwIfAborted();
    // Keeps only the tracks that were added to the queue after the click.
    dispatch(removeTracksFromQueue({ queueIds: queue.map(({ queueId }) => queueId) }));
    if (!started.current && !zone) showGeneralError();
    else if (!started.current) {
      showWhyNothingPlays(getState(), started.context);
      // The music may have been deleted on another computer.
      dispatch(reloadLibrary());
    }
    const isFollowing = press.isOvertaken() && !started.playedInstantly;
    return isFollowing ? followCurrent(started, getState().player) : started;
  },
  {
    // Devices can't play a list of tracks, and the page must not play while a device does.
    condition: (request, { getState }) => {
      if (request.mediaToPlay || !isStreamingDeviceZone(selectCurrentZone(getState()))) return true;
      showWarningToast(i18next.t(SONG_REFUSAL, { ns: 'playingBar' }));
      return false;
    },
  },
);

/**
 * Plays media in the current zone, or a list of tracks in this page. If the caller has sent a request since the user's
 * click, it passes that click as `earlier`: then nothing starts if the user has clicked again meanwhile.
 */
export const startPlayingContext =
  ({ songs, index, ...media }: PlayRequest, earlier?: Press): AppThunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    const press = earlier ?? newPress();
    const choice = findPendingChoice();
    if (choice) await choice;
    if (!press.isNewest()) return;
    const track = media.track ?? (index === undefined ? undefined : songs?.[index]);
    const refusal = track && findPlayObstacle(getState(), track, media.mediaToPlay);
    if (refusal) {
      showObstacle(refusal);
      return;
    }
    dispatch(saveSlotPlaylistIndex());
    const run = dispatch(startContext({ ...media, songs, index, track }));
    void dispatch(fillQueue(run));
    const outcome = await run;
    if (!startContext.fulfilled.match(outcome)) return;
    const { current, playedInstantly } = outcome.payload;
    // If the user has paused meanwhile, the track is reported when it plays.
    if (current && !playedInstantly && getState().player.playing) dispatch(reportNowPlaying(current));
  };
