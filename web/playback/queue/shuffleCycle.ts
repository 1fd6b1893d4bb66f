import type { AppThunk } from '../../core/store/storeTypes';
import { withoutObstacles } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import { recordShuffleQueued } from '../state/playerChanges';
import { findPlaylistOf, QUEUE_BATCH_SIZE, selectListening } from '../start/playlistContext';
import { distinctTracks, toIds } from './queuedTracks';
import { orderByTitleSpacing, orderWithSpacingOrFirst, TITLE_SPACING } from './titleSpacing';

// A shuffled playlist plays in cycles: each of its tracks once before any comes again.

/**
 * The tracks of a batch that are new in this cycle. If there are none, a new cycle starts, unless `allowNewCycle` is
 * false.
 */
function pickShuffleCandidates<T extends Track>(
  batch: readonly T[],
  servedIds: readonly string[],
  upcomingIds: readonly string[],
  allowNewCycle: boolean,
): { tracks: T[]; newCycle: boolean } {
  const distinct = distinctTracks(batch);
  const without = (ids: readonly string[]) => distinct.filter(({ id }) => !ids.includes(id));
  const unserved = without(servedIds);
  if (unserved.length > 0 || !allowNewCycle) return { tracks: unserved, newCycle: false };
  const choices = [without(upcomingIds), without(upcomingIds.slice(-1)), distinct];
  return { tracks: choices.find(({ length }) => length > 0) ?? [], newCycle: true };
}

/** Returns the next tracks of a shuffled playlist; `upcoming` play before them. */
export const buildShuffledQueue =
  (upcoming: Track[], batch: Track[], allowNewCycle: boolean): AppThunk<Track[]> =>
  (dispatch, getState) => {
    const state = getState();
    const { mediaToPlay, shuffleServedIds, shuffleCycle, shufflePending } = state.player;
    const recent = upcoming.slice(-TITLE_SPACING).map(({ title }) => title);
    const queueFirst = (ordered: Track[], newCycle?: boolean) => {
      const tracks = ordered.slice(0, QUEUE_BATCH_SIZE);
      dispatch(recordShuffleQueued({ upcoming, tracks, pending: ordered.slice(QUEUE_BATCH_SIZE), newCycle }));
      return tracks;
    };

    const playlist = findPlaylistOf(state, mediaToPlay);
    // A cycle takes hours: tracks may have left the playlist since they were put in order.
    const isHeld = ({ id }: Track) => playlist?.type !== 'PLAYLIST' || playlist.tracks.includes(id);
    const upcomingIds = toIds(upcoming);
    // The user may have added some of these tracks to the queue already.
    const pending = shufflePending.filter(track => isHeld(track) && !upcomingIds.includes(track.id));
    if (pending.length > 0) {
      return queueFirst(orderByTitleSpacing(pending, recent, TITLE_SPACING, true).ordered);
    }

    const served = [...shuffleServedIds, ...upcomingIds];
    const { tracks, newCycle } = pickShuffleCandidates(batch, served, upcomingIds, allowNewCycle);
    const strict = orderByTitleSpacing(tracks, recent, TITLE_SPACING).ordered;
    const isStuck = !newCycle && allowNewCycle && strict.length === 0 && shuffleCycle.length > 0;
    if ((newCycle || isStuck) && playlist?.type === 'PLAYLIST') {
      // Repeats the order of the last cycle, so that the time between two plays of a track is as long as possible.
      const again = [
        ...withoutObstacles(shuffleCycle.filter(isHeld), selectListening(state, mediaToPlay)),
        ...(isStuck ? tracks : []),
      ];
      const { ordered } = orderByTitleSpacing(again, recent, TITLE_SPACING, true);
      if (ordered.length > 0) return queueFirst(ordered, true);
    }

    const queued = allowNewCycle ? orderWithSpacingOrFirst(tracks, recent, TITLE_SPACING) : strict;
    dispatch(recordShuffleQueued({ upcoming, tracks: queued, newCycle }));
    return queued;
  };
