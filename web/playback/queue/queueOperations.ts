import { playerApi } from '../../core/playback/playerApi';
import { inOrder } from '../../core/requests/inOrder';
import { isDesktopOffline } from '../../core/service/network';
import { withTimeout } from '../../core/service/outages';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import { createAppAsyncThunk } from '../../core/store/createAppAsyncThunk';
import type { RootState } from '../../core/store/rootState';
import type { AppThunk } from '../../core/store/storeTypes';
import { isServedTrack } from '../../core/tracks/trackRules';
import { tracksApi } from '../../core/tracks/tracksApi';
import { findPendingChoice } from '../../core/zones/zonesOperations';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { moveOnDevice } from '../device/remoteCommands';
import { reportNowPlaying } from '../reports/reportNowPlaying';
import { enterSlot } from '../schedule/enterSlot';
import { isOutsideOfSlots } from '../schedule/slotRules';
import { findPlayableOffline } from '../start/offlineContext';
import { lastPress, newPress } from '../start/press';
import { findPlayObstacle } from '../start/obstacleToasts';
import { startPlayingContext } from '../start/startOperations';
import {
  moveRequested,
  movedBack,
  movedOn,
  musicEnded,
  moveDeferred,
  queuedTrackReloaded,
} from '../state/playerChanges';
import { createPlayerOperation, type PlayerApi } from '../state/playerOperation';
import { selectPlayableQueue, selectSoundSource } from '../state/playerSelectors';
import type { QueuedTrack } from '../state/playerTypes';
import { isSameEntry, toQueued } from './queuedTracks';
import { refillIfShort, refillQueue } from './refillQueue';

/** Requests a new URL for the next track in advance, because it has none or an expired one. */
export const refreshNextUrl =
  (next: QueuedTrack): AppThunk<Promise<void>> =>
  async dispatch => {
    const track = isServedTrack(next) && (await tracksApi.getTrack(next.id).catch(() => null));
    if (track && track.file) dispatch(queuedTrackReloaded({ ...next, ...track, id: next.id }));
  };

/** Runs changes of the current track one after another, so that each starts with the queue that the last one left. */
const inTurn = ({ getState, throwIfAborted }: PlayerApi, move: () => Promise<void> | void): Promise<void> =>
  inOrder(`moves after start ${getState().player.startNumber}`, async () => {
    throwIfAborted();
    await move();
  });

const moveTo =
  (entry: QueuedTrack): AppThunk =>
  (dispatch, getState) => {
    dispatch(movedOn(entry));
    // If the player is paused, the track is reported when playback resumes.
    if (getState().player.playing) dispatch(reportNowPlaying(entry));
    dispatch(refillIfShort());
  };

async function findNext(state: RootState): Promise<QueuedTrack | undefined> {
  const queue = selectPlayableQueue(state);
  return isDesktopOffline() ? (await findPlayableOffline(state, queue))[0] : queue[0];
}

/**
 * Moves on to the next track. With `from`, only if that track is still the current one. If there is no next track yet,
 * `queueEffects` calls this again as soon as one arrives.
 */
export const moveOn = createPlayerOperation(
  'nextTrack',
  async (from: QueuedTrack | null | undefined, api): Promise<void> => {
    const { getState, dispatch, throwIfAborted } = api;
    if (selectSoundSource(getState()) === 'device') return dispatch(moveOnDevice('next'));
    await inTurn(api, async () => {
      if (from !== undefined && !isSameEntry(from, getState().player.currentTrack)) return;
      await withTimeout(dispatch(enterSlot()), TIMEOUT_MS.urgent).catch(() => {});
      const next = await findNext(getState());
      throwIfAborted();
      const { isMovePending, isQueuePending } = getState().player;
      if (next) {
        dispatch(moveTo(next));
      } else if (isOutsideOfSlots(getState()) || (isMovePending && !isQueuePending)) {
        dispatch(musicEnded(selectCurrentZone(getState())?.mediaToPlay));
      } else {
        dispatch(moveDeferred());
        void dispatch(refillQueue());
      }
    });
  },
);

/**
 * If another zone is still loading, its music will replace the queue. So this waits for that zone, and then goes to the
 * next or previous track there.
 */
const moveInChosenZone =
  (move: AppThunk<unknown>): AppThunk<Promise<void>> =>
  async dispatch => {
    const press = lastPress();
    const choice = findPendingChoice();
    if (choice) await choice;
    if (press.isNewest()) await dispatch(move);
  };

/** For the Next button and keys: each call moves on by one track. */
export const nextTrack = () =>
  moveInChosenZone(dispatch => {
    dispatch(moveRequested());
    return dispatch(moveOn());
  });

/** For a track that has ended or can't be played: several calls for the same track move on once. */
export const moveOnFrom =
  (track: QueuedTrack | null): AppThunk<Promise<unknown>> =>
  dispatch => {
    dispatch(moveRequested());
    return dispatch(moveOn(track));
  };

export const moveBack = createPlayerOperation('previousTrack', async (_, api): Promise<void> => {
  const { getState, dispatch } = api;
  if (selectSoundSource(getState()) === 'device') return dispatch(moveOnDevice('previous'));
  await inTurn(api, () => {
    const { lastPlayedTracks, mediaToPlay } = getState().player;
    const newest = lastPlayedTracks.findLast(track => !findPlayObstacle(getState(), track, mediaToPlay));
    if (!newest) return;
    dispatch(moveRequested());
    dispatch(movedBack(newest));
    dispatch(reportNowPlaying(newest));
  });
});

export const previousTrack = () => moveInChosenZone(moveBack());

/** Plays an entry of the queue, even if it has moved since the click. */
export const playEntry = createPlayerOperation('playFromQueue', (entry: QueuedTrack, api) =>
  inTurn(api, () => {
    const { getState, dispatch } = api;
    const held = getState().player.queue.find(each => isSameEntry(each, entry));
    if (!held) return;
    dispatch(moveRequested());
    dispatch(moveTo(held));
  }),
);

/** For clicks: music that is still loading will play after the entry, not replace it. */
export const pressEntry =
  (entry: QueuedTrack): AppThunk<Promise<unknown>> =>
  dispatch => {
    // The zone that is loading will replace the queue, so the track starts there as a list of its own.
    if (findPendingChoice()) return dispatch(startPlayingContext({ songs: [entry] }));
    newPress().overtake();
    return dispatch(playEntry(entry));
  };

export const playFromQueue =
  (index: number): AppThunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    const entry = getState().player.queue[index];
    if (entry) await dispatch(pressEntry(entry));
  };

/** Returns the oldest track first, the same order as in `lastPlayedTracks`. */
export const getRecentlyPlayedTracks = createAppAsyncThunk(
  'player/getRecentlyPlayedTracks',
  async () => (await playerApi.fetchRecentlyPlayedTracks()).reverse().map(toQueued),
  // Offline, the page has only its own history.
  { condition: () => !isDesktopOffline() },
);
