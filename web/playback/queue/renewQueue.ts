import { isCutOff } from '../../core/service/network';
import type { AppThunk } from '../../core/store/storeTypes';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { fetchBatch } from '../start/nextBatch';
import { findSource, isShuffledPlaylistContext } from '../start/playlistContext';
import { createPlayerOperation } from '../state/playerOperation';
import { selectSoundSource } from '../state/playerSelectors';
import type { QueuedTrack } from '../state/playerTypes';
import { advancePlaylistIndex } from './advancePlaylistIndex';
import { toIds } from './queuedTracks';
import { beginShuffleCycle } from './shuffleCycle';

/** What follows the current track is asked for anew: gives the queue to go on with, or nothing. */
export const renewQueue = createPlayerOperation(
  'renewQueue',
  async (_, { getState, dispatch, assertWanted }) => {
    const { mediaToPlay: context, currentTrack, lastPlayedTracks } = getState().player;
    const zone = selectCurrentZone(getState());
    if (!zone) return null;
    const before = currentTrack ? [currentTrack] : [];
    const heard = toIds(lastPlayedTracks);
    const source = findSource(getState(), context);
    if (source?.type === 'playlist') {
      // The slots of a schedule may share songs, and each playlist has a place of its own.
      const isServed = ({ isAddedByHand, isFromDisk, slotMediaId = source.id }: QueuedTrack) =>
        !isAddedByHand && !isFromDisk && slotMediaId === source.id;
      const served = [...lastPlayedTracks, ...before].filter(isServed);
      await dispatch(advancePlaylistIndex(source, toIds(served)));
      assertWanted();
    }
    const batch = await fetchBatch(getState(), { zone, context, upcoming: toIds(before), heard });
    assertWanted();
    if (!batch?.length) return null;
    if (!isCutOff() && isShuffledPlaylistContext(getState(), context))
      return dispatch(beginShuffleCycle(before, batch));
    // A short playlist comes round within one batch.
    const others = batch.filter(({ id }) => id !== currentTrack?.id);
    return others.length > 0 ? others : batch;
  },
);

/** The media has other settings now: when it plays in this page, the next track follows them. */
export const renewQueueFrom =
  (mediaId: string): AppThunk =>
  (dispatch, getState) => {
    const source = findSource(getState(), getState().player.mediaToPlay);
    if (source?.id === mediaId && selectSoundSource(getState()) !== 'device') void dispatch(renewQueue());
  };
