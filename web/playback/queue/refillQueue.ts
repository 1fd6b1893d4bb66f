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

/** What follows `queue`, or null when nobody could be asked. */
async function askBehind(queue: QueuedTrack[], api: PlayerApi): Promise<QueuedTrack[] | null> {
  const { getState, dispatch, throwIfAborted } = api;
  const { currentTrack, lastPlayedTracks, mediaToPlay } = getState().player;
  const zone = selectCurrentZone(getState());
  if (!zone) return [];
  // After a list of songs the zone goes on with its own music.
  const context = mediaToPlay ?? zone.mediaToPlay;
  const source = findSource(getState(), context);
  const upcoming = currentTrack ? [currentTrack, ...queue] : queue;
  // Songs from elsewhere may stand in the playlist, too, and don't move it on.
  const served = [...lastPlayedTracks, ...upcoming].filter(
    ({ isAddedByHand, isSubstitute, media, slotMediaId = source?.id }) =>
      !isAddedByHand && !isSubstitute && (mediaToPlay ?? media) && slotMediaId === source?.id,
  );
  await dispatch(advancePlaylistIndex(source, toIds(served)));
  throwIfAborted();
  const batch = await fetchBatch({ zone, context, upcoming, heard: lastPlayedTracks }, api);
  return mediaToPlay || !batch ? batch : batch.map(track => ({ ...track, media: context }));
}

/** Gives what to append to the queue. */
export const fetchNewTracksForQueue = createPlayerOperation('fetchNewTracksForQueue', (_, api) =>
  askBehind(api.getState().player.queue, api),
);

/** Gives what to play in place of the queue, or nothing. */
export const reloadQueue = createPlayerOperation('reloadQueue', async (_, api) => {
  // A shuffled playlist comes to the queue anew.
  api.dispatch(recordShuffleQueued({ upcoming: [], tracks: [], newCycle: true }));
  const batch = await askBehind([], api);
  return batch?.length ? batch : null;
});

/**
 * Asks as long as the queue awaits songs, beside the music. A start or a change of zone brings the first ones itself:
 * until that `run` has ended nobody asks. A device has a queue of its own.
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
    // More may have been asked for just as that was ending.
    if (isWanted()) await dispatch(fillQueue());
  };

export const refillQueue = (): AppThunk<Promise<void>> => dispatch => {
  dispatch(tracksRequested());
  return dispatch(fillQueue());
};

/** Whoever needs other music at the same moment shares it. */
export const reloadQueueOnce = (): AppThunk<Promise<unknown>> => (dispatch, getState) =>
  shareRun(`renewal after start ${getState().player.startNumber}`, () => dispatch(reloadQueue()));

/** Fewer entries are too few to move on with. */
const LOW = 10;

export const refillIfShort = (): AppThunk => (dispatch, getState) => {
  if (getState().player.queue.length < LOW) void dispatch(refillQueue());
};

/** The media has other settings now: when it plays in this page, the next track follows them. */
export const reloadQueueOf =
  (mediaId: string): AppThunk =>
  (dispatch, getState) => {
    const source = findSource(getState(), getState().player.mediaToPlay);
    if (source?.id === mediaId && selectSoundSource(getState()) !== 'device') void dispatch(reloadQueue());
  };
