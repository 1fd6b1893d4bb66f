import { findPlannedMedia } from '../../core/schedules/plannedMedia';
import { isDesktopOffline, isOffline } from '../../core/service/network';
import type { RootState } from '../../core/store/rootState';
import type { AppThunk } from '../../core/store/storeTypes';
import { reloadQueueOnce } from '../queue/refillQueue';
import { findPlaylistOf } from '../start/playlistContext';
import { advancePlaylistIndex } from '../start/playlistIndex';
import { removeTracksFromQueue } from '../state/playerChanges';
import type { QueuedTrack } from '../state/playerTypes';
import { selectFollowedSchedule } from './followedSchedule';
import { findSlotMedia } from './slotRules';

const selectServed = ({ player }: RootState) => player.queue.filter(({ isAddedByHand }) => !isAddedByHand);

/** The playlist of a slot goes on there the next time, and not with the first of its tracks that were never heard. */
export const saveSlotPlaylistIndex = (): AppThunk => (dispatch, getState) => {
  const { lastPlayedTracks, currentTrack, mediaToPlay } = getState().player;
  if (mediaToPlay?.type !== 'schedule') return;
  const heard = currentTrack ? [...lastPlayedTracks, currentTrack] : lastPlayedTracks;
  const last = heard.findLast(({ isAddedByHand }) => !isAddedByHand);
  // What the page found in the zone when it was opened is of the present slot, or in none of its playlists.
  const id = last?.slotMediaId ?? findSlotMedia(getState())?.id;
  if (last && id) void dispatch(advancePlaylistIndex({ type: 'playlist', id }, [last.id]));
};

const removeFromQueue = (entries: QueuedTrack[]) =>
  removeTracksFromQueue({ queueIds: entries.map(({ queueId }) => queueId) });

/** A list of songs plays, and the schedule of the zone stands after it with the music of a slot that is over. */
const leaveFormerSlot = (): AppThunk => (dispatch, getState) => {
  const following = getState().player.queue.filter(({ media }) => media?.type === 'schedule');
  const planned = findPlannedMedia(getState(), following[0]?.media?.id ?? '');
  const isFormer = ({ slotMediaId }: QueuedTrack) => planned !== undefined && slotMediaId !== planned?.id;
  if (following.some(isFormer)) dispatch(removeFromQueue(following));
};

/**
 * While a schedule plays, the queue holds the music of the present slot and what was added by hand, nothing else.
 * What is doubtful is asked for once more. Answers false when the service had none.
 */
export const enterSlot =
  (isDoubtful = false): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    dispatch(leaveFormerSlot());
    const planned = selectFollowedSchedule(getState()) ? findSlotMedia(getState()) : undefined;
    if (planned === undefined) return true;
    const served = selectServed(getState());
    if (planned === null) {
      if (served.length === 0) return true;
      dispatch(saveSlotPlaylistIndex());
      dispatch(removeFromQueue(served));
      return true;
    }
    const { currentTrack, isQueuePending, mediaToPlay } = getState().player;
    const isPresent = (entry: QueuedTrack | null) => entry?.slotMediaId === planned.id;
    const isFilled = served.length > 0 ? served.every(isPresent) : isPresent(currentTrack);
    // Songs of the planned playlist are no music of a former slot.
    const playlist = findPlaylistOf(getState(), mediaToPlay);
    const isCertain = playlist?.type === 'PLAYLIST' && served.every(({ id }) => playlist.tracks.includes(id));
    // A refill asks until the service answers. Meanwhile the music of the slot before is better than silence.
    if ((isFilled && (isCertain || !isDoubtful)) || isQueuePending || (isOffline() && !isDesktopOffline()))
      return isFilled;
    await dispatch(reloadQueueOnce());
    const hasEntered = selectServed(getState()).some(isPresent);
    if (hasEntered) dispatch(saveSlotPlaylistIndex());
    return hasEntered;
  };
