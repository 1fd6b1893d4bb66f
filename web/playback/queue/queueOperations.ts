import { createAppAsyncThunk } from '../../core/createAppAsyncThunk';
import { isOffline, isCutOff } from '../../core/network';
import { PATIENCE_MS } from '../../core/patience';
import { playerApi } from '../../core/playback/playerApi';
import type { AppThunk } from '../../core/storeTypes';
import { tracksApi } from '../../core/tracks/tracksApi';
import type { Track } from '../../core/tracks/trackTypes';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { moveOnDevice } from '../device/remoteCommands';
import { fetchBatch } from '../start/nextBatch';
import { findPlayableOffline } from '../start/offlineContext';
import { inTime, isRefusal, nextTry } from '../start/patience';
import { findRefusal, tellObstacle } from '../start/tellObstacle';
import { payContext, payContexts, renewContext } from '../start/zoneContext';
import { addTracksToQueue, removeTracksFromQueue, syncCurrentTrackFromZone } from '../state/playerChanges';
import { createPlayerOperation, nextMove, takeTurn } from '../state/playerOperation';
import { selectPlayableQueue, selectSoundSource } from '../state/playerSelectors';
import type { QueuedTrack } from '../state/playerTypes';
import { isShuffledPlaylistContext } from '../start/playlistContext';
import { reportNowPlaying } from '../reports/reportNowPlaying';
import { isSameEntry, toIds, toQueued } from './queuedTracks';
import { isServedTrack } from '../sound/resolveTrackUrl';
import { enterSlot } from '../schedule/enterSlot';
import { isOutsideOfSlots } from '../schedule/slotRules';
import { advancePlaylistIndex } from './advancePlaylistIndex';
import { fillQueueBy, fillQueueOnce } from './fillQueue';
import { buildShuffledQueue } from './shuffleCycle';

/** After the current track the zone goes on with its own media, under that name. */
const adoptMedia =
  (mediaToPlay: MediaContext): AppThunk =>
  (dispatch, getState) => {
    const served = getState().player.queue.filter(({ isWish }) => !isWish);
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
      ? [...lastPlayedTracks, ...upcoming].filter(({ isWish, isStandIn }) => !isWish && !isStandIn)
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
  const { generation } = getState().player;
  const ask = async () => {
    for (let tries = 0; getState().player.generation === generation; tries += 1) {
      await dispatch(fetchNewTracksForQueue());
      if (!getState().player.isQueueOwed || isCutOff()) return;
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

/** For "Add to queue". Answers false, and says why, when nobody may hear any of them. */
export const putIntoQueue =
  (tracks: Track[]): AppThunk<boolean> =>
  (dispatch, getState) => {
    const { mediaToPlay } = getState().player;
    const refusals = tracks.map(track => findRefusal(getState(), track, mediaToPlay));
    const welcome = tracks.filter((_, at) => refusals[at] === null);
    const refusal = refusals.find(each => each !== null);
    if (welcome.length > 0) dispatch(addTracksToQueue({ tracks: welcome }));
    else if (refusal) tellObstacle(refusal);
    return welcome.length > 0;
  };

export const takeOutOfQueue =
  (isLeaving: (entry: QueuedTrack) => boolean): AppThunk =>
  (dispatch, getState) => {
    const leaving = getState().player.queue.filter(isLeaving);
    if (leaving.length === 0) return;
    dispatch(removeTracksFromQueue({ queueIds: leaving.map(({ queueId }) => queueId) }));
    dispatch(refillBelow());
  };

/** The network is back: the zones learn what was chosen without it, and the queue gets what it lacks. */
export const catchUp = (): AppThunk => (dispatch, getState) => {
  dispatch(payContexts());
  dispatch(takeOutOfQueue(({ isStandIn = false, isWish }) => isStandIn && !isWish));
  if (selectCurrentZone(getState()) && getState().player.isQueueOwed) void dispatch(refillQueue());
};

/** For what begins a queue. When the service could not be asked then, it is asked from now on. */
export const beginQueueBy =
  (run: Promise<unknown>): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    await dispatch(fillQueueBy(run));
    if (getState().player.isQueueOwed) void dispatch(refillQueue());
  };

/** Entries of lists may lack the address and more; those that can't be completed are played as they are. */
async function completeTrack(entry: QueuedTrack): Promise<QueuedTrack> {
  if (entry.file || isOffline() || !isServedTrack(entry)) return entry;
  try {
    return { ...entry, ...(await inTime(tracksApi.getTrack(entry.id), PATIENCE_MS.extra)), id: entry.id };
  } catch {
    return entry;
  }
}

/** Gives the entry that plays now, or null when nothing is left. On a device zone the device moves. */
export const moveToNext = createPlayerOperation(
  'nextTrack',
  async (_, { getState, dispatch, assertWanted }): Promise<QueuedTrack | null | undefined> => {
    if (selectSoundSource(getState()) === 'device') return dispatch(moveOnDevice('next'));
    const from = getState().player.currentTrack;
    // An empty answer holds for its moment: a playlist grows, a ban is lifted.
    let hasNothing = false;
    const isAwaited = () => selectPlayableQueue(getState()).length === 0 && !hasNothing;
    for (let tries = 0; isCutOff() || isAwaited(); tries += 1) {
      if (isOutsideOfSlots(getState())) return null;
      if (isCutOff()) {
        const [next] = await findPlayableOffline(getState(), selectPlayableQueue(getState()));
        assertWanted();
        if (next) return next;
      }
      // A shop wants its music back without anybody's help. The disk has been asked in vain the second time.
      const pause = isCutOff() && tries > 0 ? nextTry(tries - 1) : undefined;
      const refill = Promise.all([dispatch(refillQueue()), pause]);
      const isReplaced = await Promise.race([nextMove().then(() => true), refill.then(() => false)]);
      if (isReplaced) return undefined;
      assertWanted();
      // The queue came with other music, which has begun already.
      if (!isSameEntry(from, getState().player.currentTrack)) return undefined;
      hasNothing = !getState().player.isQueueOwed;
    }
    const [head] = selectPlayableQueue(getState());
    if (head) return completeTrack(head);
    // After a list of songs the zone is what it was: a schedule waits for its next slot.
    const own = selectCurrentZone(getState())?.mediaToPlay;
    if (own && !getState().player.mediaToPlay) dispatch(syncCurrentTrackFromZone({ mediaToPlay: own }));
    return null;
  },
);

/** With `ended` only on from that entry, or from silence: somebody may have moved on already. */
export const nextTrack = (ended?: QueuedTrack | null): AppThunk<Promise<unknown>> =>
  takeTurn(async (dispatch, getState) => {
    if (ended !== undefined && !isSameEntry(ended, getState().player.currentTrack)) return;
    await inTime(dispatch(enterSlot()), PATIENCE_MS.silence).catch(() => {});
    const outcome = await dispatch(moveToNext());
    if (!moveToNext.fulfilled.match(outcome) || !outcome.payload) return;
    dispatch(reportNowPlaying(outcome.payload));
    dispatch(refillBelow());
  });

export const moveToPrevious = createPlayerOperation(
  'previousTrack',
  async (_, { getState, dispatch }): Promise<QueuedTrack | null | undefined> => {
    if (selectSoundSource(getState()) === 'device') return dispatch(moveOnDevice('previous'));
    const newest = getState().player.lastPlayedTracks.at(-1);
    return newest ? completeTrack(newest) : null;
  },
);

export const previousTrack = (): AppThunk<Promise<unknown>> => (dispatch, getState) =>
  dispatch(
    takeTurn(async () => {
      const outcome = await dispatch(moveToPrevious());
      if (moveToPrevious.fulfilled.match(outcome) && outcome.payload)
        dispatch(reportNowPlaying(outcome.payload));
    }, getState().player.lastPlayedTracks.length > 0),
  );

export const moveToEntry = createPlayerOperation('playFromQueue', (entry: QueuedTrack) =>
  completeTrack(entry),
);

/** The entry is the one that stands at `index` now, whatever moves before its turn. */
export const playFromQueue =
  (index: number): AppThunk<Promise<unknown>> =>
  (dispatch, getState) => {
    const entry = getState().player.queue[index];
    return dispatch(
      takeTurn(async () => {
        if (!entry || !getState().player.queue.some(each => isSameEntry(each, entry))) return;
        const outcome = await dispatch(moveToEntry(entry));
        if (!moveToEntry.fulfilled.match(outcome)) return;
        dispatch(reportNowPlaying(outcome.payload));
        dispatch(refillBelow(15));
      }),
    );
  };

/** Oldest first, as the history holds them. */
export const getRecentlyPlayedTracks = createAppAsyncThunk(
  'player/getRecentlyPlayedTracks',
  async () => (await playerApi.fetchRecentlyPlayedTracks()).reverse().map(toQueued),
  // Without a network the history that the page holds is all there is.
  { condition: () => !isCutOff() },
);
