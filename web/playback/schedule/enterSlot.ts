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

/** Saves how far the playlist of a slot has played, so that it continues there the next time. */
export const saveSlotPlaylistIndex = (): AppThunk => (dispatch, getState) => {
  const { lastPlayedTracks, currentTrack, mediaToPlay } = getState().player;
  if (mediaToPlay?.type !== 'schedule') return;
  const heard = currentTrack ? [...lastPlayedTracks, currentTrack] : lastPlayedTracks;
  const last = heard.findLast(({ isAddedByHand }) => !isAddedByHand);
  // A track without `slotMediaId` was already playing when the page was opened. If it isn't in the playlist of the
  // current slot, nothing is saved.
  const id = last?.slotMediaId ?? findSlotMedia(getState())?.id;
  if (last && id) void dispatch(advancePlaylistIndex({ type: 'playlist', id }, [last.id]));
};

const removeFromQueue = (entries: QueuedTrack[]) =>
  removeTracksFromQueue({ queueIds: entries.map(({ queueId }) => queueId) });

/**
 * While a list of tracks plays, the queue may already hold tracks of the zone's schedule, which follows the list.
 * Removes them if their slot has ended.
 */
const leaveFormerSlot = (): AppThunk => (dispatch, getState) => {
  const following = getState().player.queue.filter(({ media }) => media?.type === 'schedule');
  const planned = findPlannedMedia(getState(), following[0]?.media?.id ?? '');
  const isFormer = ({ slotMediaId }: QueuedTrack) => planned !== undefined && slotMediaId !== planned?.id;
  if (following.some(isFormer)) dispatch(removeFromQueue(following));
};

/**
 * If the queue has tracks of another slot, loads those of the schedule's current slot. Tracks that the user has added
 * stay. `mayBeStale`: the service may have returned tracks of the previous slot, so they are loaded again. Resolves to
 * false if the tracks of the current slot are still missing.
 */
export const enterSlot =
  (mayBeStale = false): AppThunk<Promise<boolean>> =>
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
    // If the playlist of the current slot contains all queued tracks, they needn't be loaded again.
    const playlist = findPlaylistOf(getState(), mediaToPlay);
    const isCertain = playlist?.type === 'PLAYLIST' && served.every(({ id }) => playlist.tracks.includes(id));
    // A pending refill will bring new tracks. Until then, those of the previous slot are better than silence.
    if ((isFilled && (isCertain || !mayBeStale)) || isQueuePending || (isOffline() && !isDesktopOffline()))
      return isFilled;
    await dispatch(reloadQueueOnce());
    const hasEntered = selectServed(getState()).some(isPresent);
    if (hasEntered) dispatch(saveSlotPlaylistIndex());
    return hasEntered;
  };
