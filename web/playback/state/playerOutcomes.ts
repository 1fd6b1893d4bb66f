import { isAnyOf, type ActionReducerMapBuilder } from '@reduxjs/toolkit';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import {
  beginTrack,
  endLoading,
  endMusic,
  isLastKnownTrack,
  isWaitingForSlot,
  playLoaded,
  replaceServed,
  restartShuffleCycle,
  setRemoteDeviceMode,
  startLoading,
} from './playerStateRules';
import type { PlayerState, QueuedTrack } from './playerTypes';
import { getRecentlyPlayedTracks } from '../queue/queueOperations';
import { fetchNewTracksForQueue, reloadQueue } from '../queue/refillQueue';
import { distinctTracks, isSameEntry } from '../queue/queuedTracks';
import { reportPlay } from '../reports/reportOperations';
import { startContext } from '../start/startOperations';
import { takeOverZone } from '../start/zoneTakeover';

/**
 * Returns the tracks that the service lists as played before the current one. After clicks on Previous, its list also
 * contains later tracks, which are in the queue again.
 */
function beforeCurrent({ currentTrack, queue }: PlayerState, played: QueuedTrack[]) {
  const place = played.findLastIndex(({ id }) => id === currentTrack?.id);
  const isWayBack = played.slice(place + 1).every(({ id }) => queue.some(entry => entry.id === id));
  return place >= 0 && isWayBack ? played.slice(0, place) : played;
}

/** Adds the reducers for the start, success and failure of the player's operations. */
export const addOperationCases = (builder: ActionReducerMapBuilder<PlayerState>) =>
  builder
    .addCase(startContext.pending, (state, { meta: { arg } }) => {
      state.startNumber += 1;
      restartShuffleCycle(state);
      state.isQueuePending = true;
      state.playWhenReady = true;
      startLoading(state, arg.track);
    })
    .addCase(startContext.fulfilled, (state, { payload }) => {
      endLoading(state);
      state.isQueuePending = payload.queue === null;
      state.mediaToPlay = payload.context;
      const { current, playedInstantly } = payload;
      const known = playedInstantly ? state.queue.filter(({ isAddedByHand }) => !isAddedByHand) : [];
      // While the request was pending, the user may have gone to another track of the queue: then the queue stays.
      const hasMovedOn = playedInstantly && !isSameEntry(state.currentTrack, current);
      if (hasMovedOn && known.length > 0) return;
      replaceServed(state, payload.queue ?? known);
      if (!playedInstantly) {
        state.lastPlayedTracks = payload.lastPlayedTracks;
        if (current) playLoaded(state, current);
        else endMusic(state);
      }
      state.isQueuePending ||= isLastKnownTrack(state);
      // A device may play before it has reported its track.
      if (state.remoteDeviceMode) state.playing = state.playWhenReady;
    })
    .addCase(startContext.rejected, (state, { meta }) => {
      if (meta.aborted) return;
      // The current track plays on.
      endLoading(state);
      state.isQueuePending = isLastKnownTrack(state);
    })
    .addCase(takeOverZone.pending, (state, { meta }) => {
      const { zone, current } = meta.arg;
      const isRemote = isStreamingDeviceZone(zone);
      if (isWaitingForSlot(state)) state.waitingZoneId = state.zoneId;
      const goesOnWaiting = !isRemote && state.waitingZoneId === zone.id;
      if (goesOnWaiting) state.waitingZoneId = null;
      state.zoneId = zone.id;
      state.startNumber += 1;
      restartShuffleCycle(state);
      endLoading(state);
      setRemoteDeviceMode(state, isRemote);
      state.mediaToPlay = zone.mediaToPlay ?? null;
      beginTrack(state, goesOnWaiting ? null : current);
      state.queue = [];
      state.isQueuePending = true;
      state.isMovePending = goesOnWaiting;
      state.playWhenReady = true;
      state.playing = goesOnWaiting || (isRemote && zone.isStreaming);
    })
    .addCase(takeOverZone.fulfilled, (state, { payload: queue }) => {
      const served = [...(queue ?? [])];
      // Nothing has played in this zone yet: Play starts the first track.
      if (!state.currentTrack && !state.isMovePending) beginTrack(state, served.shift() ?? null);
      replaceServed(state, served);
      state.isQueuePending = queue === null || isLastKnownTrack(state);
    })
    .addCase(takeOverZone.rejected, (state, { meta }) => {
      // The user may have started music while the zone was loading.
      if (meta.aborted || state.loading || state.playing) return;
      endMusic(state);
      state.playing = false;
    })

    .addCase(fetchNewTracksForQueue.fulfilled, (state, { payload }) => {
      state.isQueuePending = payload === null;
      if (!payload) return;
      const queue = [...state.queue, ...payload];
      // A track of a shuffled playlist may be in the queue twice: for this cycle and for the next one.
      const isOrdered = state.mediaToPlay?.type === 'playlist' && state.shuffleCycle.length === 0;
      state.queue = isOrdered ? distinctTracks(queue) : queue;
    })
    .addCase(reloadQueue.fulfilled, (state, { payload }) => {
      if (payload) replaceServed(state, payload);
    })
    .addCase(getRecentlyPlayedTracks.pending, state => {
      state.loadingRecentlyPlayed = true;
    })
    .addCase(getRecentlyPlayedTracks.fulfilled, (state, { payload }) => {
      // The service's history lacks tracks that were skipped early. Previous still leads to them.
      const own = state.lastPlayedTracks;
      const older = beforeCurrent(state, payload).filter(({ id }) => own.every(entry => entry.id !== id));
      state.lastPlayedTracks = [...older, ...own];
    })
    .addCase(reportPlay.fulfilled, (state, { payload: queueId }) => {
      if (queueId === state.currentTrack?.queueId) state.wasTracked = true;
    })
    .addMatcher(isAnyOf(getRecentlyPlayedTracks.fulfilled, getRecentlyPlayedTracks.rejected), state => {
      state.loadingRecentlyPlayed = false;
    });
