import { isCutOff } from '../../core/network';
import type { AppThunk } from '../../core/storeTypes';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { fetchBatch } from '../start/nextBatch';
import { findSource, isShuffledPlaylistContext } from '../start/playlistContext';
import { createPlayerOperation } from '../state/playerOperation';
import { selectSoundSource } from '../state/playerSelectors';
import { toIds } from './queuedTracks';
import { beginShuffleCycle } from './shuffleCycle';

/** What follows the current track is asked for anew: gives the queue to go on with, or nothing. */
export const renewQueue = createPlayerOperation(
  'renewQueue',
  async (_, { getState, dispatch, assertWanted }) => {
    const { mediaToPlay: context, currentTrack, lastPlayedTracks } = getState().player;
    const zone = selectCurrentZone(getState());
    if (!zone || isCutOff()) return null;
    const before = currentTrack ? [currentTrack] : [];
    const heard = toIds(lastPlayedTracks);
    const batch = await fetchBatch(getState(), { zone, context, upcoming: toIds(before), heard });
    assertWanted();
    if (!batch?.length) return null;
    return isShuffledPlaylistContext(getState(), context)
      ? dispatch(beginShuffleCycle(before, batch))
      : batch;
  },
);

/** The settings of a station have changed: when it plays in this page, the next track follows them. */
export const renewQueueFrom =
  (stationId: string): AppThunk =>
  (dispatch, getState) => {
    const source = findSource(getState(), getState().player.mediaToPlay);
    if (source?.id === stationId && selectSoundSource(getState()) !== 'device') void dispatch(renewQueue());
  };
