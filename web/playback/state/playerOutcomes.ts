import { isAnyOf, type ActionReducerMapBuilder } from '@reduxjs/toolkit';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import {
  beginTrack,
  clearTrack,
  endLoading,
  endMusic,
  replaceServed,
  hasRunDry,
  moveOn,
  playLoaded,
  rememberCurrentTrack,
  restartShuffleCycle,
  setRemoteDeviceMode,
  startLoading,
  withoutPreview,
} from './playerStateRules';
import type { PlayerState, QueuedTrack } from './playerTypes';
import { getRecentlyPlayedTracks, moveToEntry, moveToNext, moveToPrevious } from '../queue/queueOperations';
import { fetchNewTracksForQueue } from '../queue/refillQueue';
import { renewQueue } from '../queue/renewQueue';
import { distinctTracks, isSameEntry } from '../queue/queuedTracks';
import { reportPlay } from '../reports/reportOperations';
import { startContext } from '../start/startOperations';
import { takeOverZone } from '../start/zoneTakeover';

/** The service counts the current track as played, and those that were gone back from. */
function beforeCurrent({ currentTrack, queue }: PlayerState, played: QueuedTrack[]) {
  const place = played.findLastIndex(({ id }) => id === currentTrack?.id);
  const isWayBack = played.slice(place + 1).every(({ id }) => queue.some(entry => entry.id === id));
  return place >= 0 && isWayBack ? played.slice(0, place) : played;
}

/** What the operations change when they begin and when they end. */
export const answerOperations = (builder: ActionReducerMapBuilder<PlayerState>) =>
  builder
    .addCase(startContext.pending, (state, { meta: { arg } }) => {
      state.startNumber += 1;
      state.replaced = null;
      restartShuffleCycle(state);
      state.isQueueAwaited = true;
      state.pausedWhileLoading = false;
      startLoading(state, arg.track);
    })
    .addCase(startContext.fulfilled, (state, { payload }) => {
      endLoading(state);
      state.replaced = null;
      state.isQueueAwaited = payload.queue === null;
      state.mediaToPlay = payload.context;
      const { current, playedInstantly } = payload;
      const known = playedInstantly ? state.queue.filter(({ isAddedByHand }) => !isAddedByHand) : [];
      // Somebody may have moved on by now, through the tracks that the page knew already.
      const hasMovedOn = playedInstantly && !isSameEntry(state.currentTrack, current);
      if (hasMovedOn && known.length > 0) return;
      replaceServed(state, payload.queue ?? known);
      if (!playedInstantly) {
        state.lastPlayedTracks = payload.lastPlayedTracks;
        if (current) playLoaded(state, current);
        else endMusic(state);
      }
      state.isQueueAwaited ||= hasRunDry(state);
      // A device plays before anybody knows which track that is.
      if (state.remoteDeviceMode) state.playing = !state.pausedWhileLoading;
    })
    .addCase(startContext.rejected, (state, { meta }) => {
      if (meta.aborted) return;
      endLoading(state);
      // What played before goes on, unless it was paused meanwhile.
      const { replaced, pausedWhileLoading } = state;
      if (replaced) {
        const { queue, ...music } = replaced;
        Object.assign(state, music, { replaced: null });
        replaceServed(state, queue);
      }
      if (pausedWhileLoading) state.playing = false;
      state.isQueueAwaited = hasRunDry(state);
    })
    .addCase(takeOverZone.pending, (state, { meta }) => {
      const { zone, current } = meta.arg;
      const isRemote = isStreamingDeviceZone(zone);
      state.startNumber += 1;
      state.replaced = null;
      restartShuffleCycle(state);
      endLoading(state);
      setRemoteDeviceMode(state, isRemote);
      state.mediaToPlay = zone.mediaToPlay ?? null;
      beginTrack(state, current);
      state.queue = [];
      state.isQueueAwaited = true;
      state.playing = isRemote && zone.isStreaming;
    })
    .addCase(takeOverZone.fulfilled, (state, { payload: queue }) => {
      const served = [...(queue ?? [])];
      // Nothing has played here yet: Play begins with the first.
      if (!state.currentTrack) beginTrack(state, served.shift() ?? null);
      replaceServed(state, served);
      state.isQueueAwaited = queue === null || hasRunDry(state);
    })
    .addCase(takeOverZone.rejected, (state, { meta }) => {
      if (!meta.aborted) clearTrack(state);
    })

    .addCase(moveToNext.pending, state => startLoading(state, state.queue[0]))
    .addCase(moveToPrevious.pending, state => startLoading(state, state.lastPlayedTracks.at(-1)))
    .addCase(moveToEntry.pending, (state, { meta }) => startLoading(state, meta.arg))
    .addCase(moveToNext.fulfilled, (state, { payload: track }) => {
      endLoading(state);
      if (track) moveOn(state, track);
      if (track !== null) return;
      rememberCurrentTrack(state);
      endMusic(state);
    })
    .addCase(moveToEntry.fulfilled, (state, { payload: track }) => {
      endLoading(state);
      moveOn(state, track);
    })
    .addCase(moveToPrevious.fulfilled, (state, { payload: track }) => {
      endLoading(state);
      if (!track) return;
      state.lastPlayedTracks = state.lastPlayedTracks.filter(entry => !isSameEntry(entry, track));
      state.queue.unshift(...withoutPreview(state.currentTrack));
      playLoaded(state, track);
    })
    .addCase(moveToPrevious.rejected, (state, { meta }) => {
      if (meta.aborted) return;
      endLoading(state);
      if (!state.remoteDeviceMode) state.playing = false;
    })

    .addCase(fetchNewTracksForQueue.pending, state => {
      state.isQueueAwaited = true;
    })
    .addCase(fetchNewTracksForQueue.fulfilled, (state, { payload }) => {
      state.isQueueAwaited = payload === null;
      if (!payload) return;
      const queue = [...state.queue, ...payload];
      state.queue = state.mediaToPlay?.type === 'playlist' ? distinctTracks(queue) : queue;
    })
    .addCase(renewQueue.fulfilled, (state, { payload }) => {
      if (payload) replaceServed(state, payload);
    })
    .addCase(getRecentlyPlayedTracks.pending, state => {
      state.loadingRecentlyPlayed = true;
    })
    .addCase(getRecentlyPlayedTracks.fulfilled, (state, { payload }) => {
      // The service lacks what was skipped soon: that stays the way back.
      const own = state.lastPlayedTracks;
      const older = beforeCurrent(state, payload).filter(({ id }) => own.every(entry => entry.id !== id));
      state.lastPlayedTracks = [...older, ...own];
    })
    .addCase(reportPlay.fulfilled, (state, { payload: queueId }) => {
      if (queueId === state.currentTrack?.queueId) state.wasTracked = true;
    })

    .addMatcher(isAnyOf(moveToNext.rejected, moveToEntry.rejected), (state, { meta }) => {
      if (meta.aborted) return;
      endLoading(state);
      // A device plays on, whatever the page could not tell it.
      if (!state.remoteDeviceMode) clearTrack(state);
    })
    .addMatcher(isAnyOf(getRecentlyPlayedTracks.fulfilled, getRecentlyPlayedTracks.rejected), state => {
      state.loadingRecentlyPlayed = false;
    });
