import { isCutOff } from '../../core/service/network';
import { isRefusal, nextTry } from '../../core/service/outages';
import type { AppThunk } from '../../core/store/storeTypes';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { fetchBatch } from '../start/nextBatch';
import { isShuffledPlaylistContext } from '../start/playlistContext';
import { payContext, renewContext } from '../start/zoneContext';
import { removeTracksFromQueue, syncCurrentTrackFromZone } from '../state/playerChanges';
import { createPlayerOperation } from '../state/playerOperation';
import { selectSoundSource } from '../state/playerSelectors';
import type { QueuedTrack } from '../state/playerTypes';
import { advancePlaylistIndex } from './advancePlaylistIndex';
import { fillQueueBy, fillQueueOnce } from './fillQueue';
import { toIds, toQueued } from './queuedTracks';
import { buildShuffledQueue } from './shuffleCycle';

/** After the current track the zone goes on with its own media, under that name. */
const adoptMedia =
  (mediaToPlay: MediaContext): AppThunk =>
  (dispatch, getState) => {
    const served = getState().player.queue.filter(({ isAddedByHand }) => !isAddedByHand);
    dispatch(removeTracksFromQueue({ queueIds: served.map(({ queueId }) => queueId) }));
    dispatch(syncCurrentTrackFromZone({ mediaToPlay }));
  };

/** Makes sure that zone and player mean the same music. Answers false when nobody could be asked. */
const settleMedia =
  (zone: Zone, assertWanted: () => void): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    let isRefused = false;
    try {
      await dispatch(payContext(zone));
    } catch (error) {
      if (!isRefusal(error)) return false;
      isRefused = true;
    }
    const own = await dispatch(renewContext(zone));
    assertWanted();
    const { mediaToPlay } = getState().player;
    if (own && mediaToPlay && own.id !== mediaToPlay.id) dispatch(adoptMedia(own));
    return own !== undefined || !isRefused;
  };

/** Gives what to append; null when nobody could be asked. */
export const fetchNewTracksForQueue = createPlayerOperation(
  'fetchNewTracksForQueue',
  async (_, { getState, dispatch, assertWanted }): Promise<QueuedTrack[] | null> => {
    const zone = selectCurrentZone(getState());
    if (!zone) return [];
    if (!isCutOff() && !(await dispatch(settleMedia(zone, assertWanted)))) return null;
    assertWanted();
    const { currentTrack, queue, lastPlayedTracks, mediaToPlay } = getState().player;
    // After a list of songs the zone goes on with its own music.
    const context = mediaToPlay ?? selectCurrentZone(getState())?.mediaToPlay;
    const upcoming = currentTrack ? [currentTrack, ...queue] : queue;
    // The songs of that list, wishes and stand-ins may stand in the zone's playlist too, and don't move it on.
    const served = mediaToPlay
      ? [...lastPlayedTracks, ...upcoming].filter(
          ({ isAddedByHand, isFromDisk }) => !isAddedByHand && !isFromDisk,
        )
      : queue.filter(({ media }) => media);
    await dispatch(advancePlaylistIndex(context, toIds(served)));
    assertWanted();
    const heard = toIds(lastPlayedTracks);
    let batch = await fetchBatch(getState(), { zone, context, upcoming: toIds(upcoming), heard });
    assertWanted();
    if (batch && !isCutOff() && isShuffledPlaylistContext(getState(), context)) {
      const { player } = getState();
      const before = player.currentTrack ? [player.currentTrack, ...player.queue] : player.queue;
      batch = dispatch(buildShuffledQueue(before, batch, player.queue.length <= 2)).map(toQueued);
    }
    return mediaToPlay || !batch ? batch : batch.map(track => ({ ...track, media: context }));
  },
);

/** Asks until the service answers, beside the music. A device has its own queue. */
export const refillQueue = (): AppThunk<Promise<unknown>> => async (dispatch, getState) => {
  if (selectSoundSource(getState()) === 'device') return;
  const { startNumber } = getState().player;
  const ask = async () => {
    for (let tries = 0; getState().player.startNumber === startNumber; tries += 1) {
      await dispatch(fetchNewTracksForQueue());
      if (!getState().player.isQueueAwaited || isCutOff()) return;
      await nextTry(tries);
    }
  };
  await dispatch(fillQueueOnce(ask));
};

/** Fewer entries are too few to move on with. */
const LOW = 10;

export const refillBelow =
  (count = LOW): AppThunk =>
  (dispatch, getState) => {
    if (getState().player.queue.length < count) void dispatch(refillQueue());
  };

/** For what begins a queue. When the service could not be asked then, it is asked from now on. */
export const beginQueueBy =
  (run: Promise<unknown>): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    await dispatch(fillQueueBy(run));
    if (getState().player.isQueueAwaited) void dispatch(refillQueue());
  };
