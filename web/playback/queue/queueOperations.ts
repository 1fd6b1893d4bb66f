import { playerApi } from '../../core/playback/playerApi';
import { isOffline, isCutOff } from '../../core/service/network';
import { inTime, nextTry } from '../../core/service/outages';
import { PATIENCE_MS } from '../../core/service/patience';
import { createAppAsyncThunk } from '../../core/store/createAppAsyncThunk';
import type { AppThunk } from '../../core/store/storeTypes';
import { isServedTrack } from '../../core/tracks/trackRules';
import { tracksApi } from '../../core/tracks/tracksApi';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { moveOnDevice } from '../device/remoteCommands';
import { findPlayableOffline } from '../start/offlineContext';
import { findRefusal } from '../start/tellObstacle';
import { queuedTrackRenewed, syncCurrentTrackFromZone } from '../state/playerChanges';
import { createPlayerOperation, nextMove, takeTurn } from '../state/playerOperation';
import { selectPlayableQueue, selectSoundSource } from '../state/playerSelectors';
import type { QueuedTrack } from '../state/playerTypes';
import { reportNowPlaying } from '../reports/reportNowPlaying';
import { isSameEntry, toQueued } from './queuedTracks';
import { enterSlot } from '../schedule/enterSlot';
import { isOutsideOfSlots } from '../schedule/slotRules';
import { refillBelow, refillQueue } from './refillQueue';

/** Entries of lists may lack the address and more; those that can't be completed are played as they are. */
async function loadEntry(entry: QueuedTrack): Promise<QueuedTrack> {
  if (entry.file || isOffline() || !isServedTrack(entry)) return entry;
  try {
    return { ...entry, ...(await inTime(tracksApi.getTrack(entry.id), PATIENCE_MS.extra)), id: entry.id };
  } catch {
    return entry;
  }
}

/** The next track gets its address before it is asked for, and another one when that has expired. */
export const renewNext =
  (next: QueuedTrack): AppThunk<Promise<void>> =>
  async dispatch => {
    const track = await loadEntry({ ...next, file: '' });
    if (track.file) dispatch(queuedTrackRenewed(track));
  };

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
      hasNothing = !getState().player.isQueueAwaited;
    }
    const [head] = selectPlayableQueue(getState());
    if (head) return loadEntry(head);
    // After a list of songs the zone is what it was: a schedule waits for its next slot.
    const own = selectCurrentZone(getState())?.mediaToPlay;
    if (own && !getState().player.mediaToPlay) dispatch(syncCurrentTrackFromZone({ mediaToPlay: own }));
    return null;
  },
);

/** With `ended` only on from that entry, or from silence: somebody may have moved on already. */
export const nextTrack = (ended?: QueuedTrack | null): AppThunk<Promise<unknown>> =>
  takeTurn(async (dispatch, getState) => {
    const { currentTrack, startNumber } = getState().player;
    if (ended !== undefined && !isSameEntry(ended, currentTrack)) return;
    await inTime(dispatch(enterSlot()), PATIENCE_MS.silence).catch(() => {});
    // Music that was chosen meanwhile begins with its own first track.
    if (getState().player.startNumber !== startNumber) return;
    const outcome = await dispatch(moveToNext());
    if (!moveToNext.fulfilled.match(outcome) || !outcome.payload) return;
    dispatch(reportNowPlaying(outcome.payload));
    dispatch(refillBelow());
  });

export const moveToPrevious = createPlayerOperation(
  'previousTrack',
  async (_, { getState, dispatch }): Promise<QueuedTrack | null | undefined> => {
    if (selectSoundSource(getState()) === 'device') return dispatch(moveOnDevice('previous'));
    const { lastPlayedTracks, mediaToPlay } = getState().player;
    const newest = lastPlayedTracks.findLast(track => !findRefusal(getState(), track, mediaToPlay));
    return newest ? loadEntry(newest) : null;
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

export const moveToEntry = createPlayerOperation('playFromQueue', (entry: QueuedTrack) => loadEntry(entry));

/** Wherever it stands in the queue when its turn comes. */
export const playEntry = (entry: QueuedTrack): AppThunk<Promise<unknown>> =>
  takeTurn(async (dispatch, getState) => {
    const held = getState().player.queue.find(each => isSameEntry(each, entry));
    if (!held) return;
    const outcome = await dispatch(moveToEntry(held));
    if (!moveToEntry.fulfilled.match(outcome)) return;
    dispatch(reportNowPlaying(outcome.payload));
    dispatch(refillBelow(15));
  });

export const playFromQueue =
  (index: number): AppThunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    const entry = getState().player.queue[index];
    if (entry) await dispatch(playEntry(entry));
  };

/** Oldest first, as the history holds them. */
export const getRecentlyPlayedTracks = createAppAsyncThunk(
  'player/getRecentlyPlayedTracks',
  async () => (await playerApi.fetchRecentlyPlayedTracks()).reverse().map(toQueued),
  // Without a network the history that the page holds is all there is.
  { condition: () => !isCutOff() },
);
