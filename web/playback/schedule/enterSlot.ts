import { isOffline } from '../../core/network';
import type { RootState } from '../../core/rootState';
import type { AppThunk } from '../../core/storeTypes';
import { advancePlaylistIndex } from '../queue/advancePlaylistIndex';
import { fillQueueOnce } from '../queue/fillQueue';
import { renewQueue } from '../queue/renewQueue';
import { removeTracksFromQueue } from '../state/playerChanges';
import { selectFollowedSchedule } from './followedSchedule';
import { findSlotMedia } from './slotRules';

const selectServed = ({ player }: RootState) => player.queue.filter(({ isWish }) => !isWish);

/** The playlist of a slot goes on there the next time, and not with the first of its tracks that were never heard. */
export const keepPlace = (): AppThunk => (dispatch, getState) => {
  const { lastPlayedTracks, currentTrack, mediaToPlay } = getState().player;
  if (mediaToPlay?.type !== 'schedule') return;
  const heard = currentTrack ? [...lastPlayedTracks, currentTrack] : lastPlayedTracks;
  const last = heard.findLast(({ slotMediaId }) => slotMediaId);
  if (last?.slotMediaId)
    void dispatch(advancePlaylistIndex({ type: 'playlist', id: last.slotMediaId }, [last.id]));
};

/**
 * While a schedule plays, the queue holds wishes and the music of the present slot, nothing else. Answers false when
 * the service had none.
 */
export const enterSlot = (): AppThunk<Promise<boolean>> => async (dispatch, getState) => {
  const planned = selectFollowedSchedule(getState()) ? findSlotMedia(getState()) : undefined;
  if (planned === undefined) return true;
  const served = selectServed(getState());
  if (planned === null) {
    if (served.length > 0) dispatch(keepPlace());
    dispatch(removeTracksFromQueue({ queueIds: served.map(({ queueId }) => queueId) }));
    return true;
  }
  const { currentTrack, isQueueOwed } = getState().player;
  const isPresent = (entry: { slotMediaId?: string } | null) => entry?.slotMediaId === planned.id;
  const isFilled = served.length > 0 ? served.every(isPresent) : isPresent(currentTrack);
  // A refill asks until the service answers. Meanwhile the music of the slot before is better than silence.
  if (isFilled || isQueueOwed || isOffline()) return isFilled;
  await dispatch(fillQueueOnce(() => dispatch(renewQueue())));
  const hasEntered = selectServed(getState()).some(isPresent);
  if (hasEntered) dispatch(keepPlace());
  return hasEntered;
};
