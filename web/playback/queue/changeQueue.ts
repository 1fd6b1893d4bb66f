/*
 * Adds tracks to the queue and takes them out again, with the checks around the plain player
 * actions. Adding filters out what the user may not hear; removing asks for a refill afterwards.
 */
import type { AppThunk } from '../../core/store/storeTypes';
import type { Track } from '../../core/tracks/trackTypes';
import { findPlayObstacle, showObstacle } from '../start/obstacleToasts';
import { addTracksToQueue, removeTracksFromQueue } from '../state/playerChanges';
import type { QueuedTrack } from '../state/playerTypes';
import { refillIfShort } from './refillQueue';

/** For "Add to queue". If the user may hear none of the tracks, says why and returns false. */
export const putIntoQueue =
  (tracks: Track[]): AppThunk<boolean> =>
  (dispatch, getState) => {
    const { mediaToPlay } = getState().player;
    const refusals = tracks.map(track => findPlayObstacle(getState(), track, mediaToPlay));
    const allowed = tracks.filter((_, at) => refusals[at] === null);
    const refusal = refusals.find(each => each !== null);
    // A partly refused list is added without a message: of three tracks with one refused, two go
    // in and the result is true. An empty list shows nothing and returns false.
    if (allowed.length > 0) dispatch(addTracksToQueue({ tracks: allowed }));
    else if (refusal) showObstacle(refusal);
    return allowed.length > 0;
  };

export const takeOutOfQueue =
  (isLeaving: (entry: QueuedTrack) => boolean): AppThunk =>
  (dispatch, getState) => {
    const leaving = getState().player.queue.filter(isLeaving);
    if (leaving.length === 0) return;
    // Goes by queueId, so another entry of the same track stays unless it matches, too.
    dispatch(removeTracksFromQueue({ queueIds: leaving.map(({ queueId }) => queueId) }));
    dispatch(refillIfShort());
  };
