import { shareRun } from '../../core/requests/shareRun';
import { waitForRetry } from '../../core/service/outages';
import type { AppThunk } from '../../core/store/storeTypes';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { fetchBatch } from '../start/nextBatch';
import { findSource } from '../start/playlistContext';
import { recordShuffleQueued, tracksRequested } from '../state/playerChanges';
import { createPlayerOperation, type PlayerApi } from '../state/playerOperation';
import { selectSoundSource } from '../state/playerSelectors';
import type { QueuedTrack } from '../state/playerTypes';
import { advancePlaylistIndex } from '../start/playlistIndex';
import { toIds } from './queuedTracks';

/** Requests the tracks that follow `queue`. Null if neither the service nor the downloads are available. */
async function requestTracksAfter(queue: QueuedTrack[], api: PlayerApi): Promise<QueuedTrack[] | null> {
  const { getState, dispatch, throwIfAborted } = api;
  const { currentTrack, lastPlayedTracks, mediaToPlay } = getState().player;
  const zone = selectCurrentZone(getState());
  if (!zone) return [];
  // A list of tracks has no `mediaToPlay`: the zone's own media follow it.
  const context = mediaToPlay ?? zone.mediaToPlay;
  const source = findSource(getState(), context);
  const upcoming = currentTrack ? [currentTrack, ...queue] : queue;
  // Only tracks that the service has returned for this playlist move its saved index. Tracks from elsewhere don't, even
  // if the playlist contains them.
  const served = [...lastPlayedTracks, ...upcoming].filter(
    ({ isAddedByHand, isSubstitute, media, slotMediaId = source?.id }) =>
      !isAddedByHand && !isSubstitute && (mediaToPlay ?? media) && slotMediaId === source?.id,
  );
  await dispatch(advancePlaylistIndex(source, toIds(served)));
  throwIfAborted();
  const batch = await fetchBatch({ zone, context, upcoming, heard: lastPlayedTracks }, api);
  return mediaToPlay || !batch ? batch : batch.map(track => ({ ...track, media: context }));
}

/** Resolves to the tracks to append to the queue. */
export const fetchNewTracksForQueue = createPlayerOperation('fetchNewTracksForQueue', (_, api) =>
  requestTracksAfter(api.getState().player.queue, api),
);

/** Resolves to the tracks that replace the queue, or to null if there are none. */
export const reloadQueue = createPlayerOperation('reloadQueue', async (_, api) => {
  // A shuffled playlist starts a new cycle.
  api.dispatch(recordShuffleQueued({ upcoming: [], tracks: [], newCycle: true }));
  const batch = await requestTracksAfter([], api);
  return batch?.length ? batch : null;
});

/**
 * Requests more tracks, with retries, until `isQueuePending` is false. A start or a change of zone loads the first
 * tracks itself: it passes its promise as `run`, and this waits for it. Does nothing for devices, which have a queue of
 * their own.
 */
export const fillQueue =
  (run?: Promise<unknown>): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { startNumber } = getState().player;
    const isWanted = () => {
      const { player } = getState();
      const isAwaited = player.startNumber === startNumber && player.isQueuePending;
      return isAwaited && selectSoundSource(getState()) !== 'device';
    };
    await shareRun(`songs after start ${startNumber}`, async () => {
      await run;
      for (let tries = 0; isWanted();) {
        const { payload } = await dispatch(fetchNewTracksForQueue());
        if (!payload) await waitForRetry(tries++);
      }
    });
    // More tracks may have been requested just as the last run ended.
    if (isWanted()) await dispatch(fillQueue());
  };

export const refillQueue = (): AppThunk<Promise<void>> => dispatch => {
  dispatch(tracksRequested());
  return dispatch(fillQueue());
};

/** Several calls at the same time share one reload. */
export const reloadQueueOnce = (): AppThunk<Promise<unknown>> => (dispatch, getState) =>
  shareRun(`renewal after start ${getState().player.startNumber}`, () => dispatch(reloadQueue()));

/** The queue is refilled when it has fewer tracks than this. */
const MIN_QUEUE_LENGTH = 10;

export const refillIfShort = (): AppThunk => (dispatch, getState) => {
  if (getState().player.queue.length < MIN_QUEUE_LENGTH) void dispatch(refillQueue());
};

/**
 * Call this after the settings of media have changed: if the media play in this page, the next track follows the new
 * settings.
 */
export const reloadQueueOf =
  (mediaId: string): AppThunk =>
  (dispatch, getState) => {
    const source = findSource(getState(), getState().player.mediaToPlay);
    if (source?.id === mediaId && selectSoundSource(getState()) !== 'device') void dispatch(reloadQueue());
  };
