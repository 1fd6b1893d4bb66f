import { isAnyOf, type ActionReducerMapBuilder } from '@reduxjs/toolkit';
import { isStreamingDeviceZone } from '../core/zones/zoneRules';
import {
  applyVolume,
  beginTrack,
  clamp,
  clearTrack,
  endLoading,
  moveOn,
  playLoaded,
  restartShuffleCycle,
  setRemoteDeviceMode,
  startLoading,
  withoutPreview,
} from './playerStateRules';
import type { PlayerState } from './playerTypes';
import {
  applyPlaylistShuffle,
  fetchNewTracksForQueue,
  getRecentlyPlayedTracks,
  moveToEntry,
  moveToNext,
  moveToPrevious,
} from './queueOperations';
import { distinctTracks, isSameEntry } from './queuedTracks';
import { increaseTime } from './reportOperations';
import { startContext } from './startOperations';
import { takeOverZone } from './zoneTakeover';

/** What the operations change when they begin and when they end. */
export const answerOperations = (builder: ActionReducerMapBuilder<PlayerState>) =>
  builder
    .addCase(startContext.pending, (state, { meta: { arg } }) => {
      state.generation += 1;
      restartShuffleCycle(state);
      state.isStarting = true;
      state.pausedWhileLoading = false;
      startLoading(state, arg.songs?.[arg.index ?? 0]);
    })
    .addCase(startContext.fulfilled, (state, { payload }) => {
      endLoading(state);
      state.isStarting = false;
      state.mediaToPlay = payload.context;
      const { current, playedInstantly } = payload;
      // Somebody may have moved on by now, through the tracks that the page knew already.
      const hasMovedOn = playedInstantly && !isSameEntry(state.currentTrack, current);
      if (hasMovedOn && state.queue.length > 0) return;
      state.queue = payload.queue;
      state.lastPlayedTracks = payload.lastPlayedTracks;
      if (playedInstantly) return;
      if (current) playLoaded(state, current);
      else clearTrack(state);
    })
    .addCase(startContext.rejected, (state, { meta }) => {
      if (meta.aborted) return;
      state.isStarting = false;
      if (!state.remoteDeviceMode) state.mediaToPlay = null;
    })
    .addCase(takeOverZone.pending, (state, { meta }) => {
      state.generation += 1;
      restartShuffleCycle(state);
      endLoading(state);
      state.isStarting = false;
      state.playing = false;
      if (isStreamingDeviceZone(meta.arg)) setRemoteDeviceMode(state, true);
    })
    .addCase(takeOverZone.fulfilled, (state, { payload, meta }) => {
      const isRemote = isStreamingDeviceZone(meta.arg);
      setRemoteDeviceMode(state, isRemote);
      state.mediaToPlay = payload.context;
      beginTrack(state, payload.current);
      state.queue = payload.queue;
      state.currentTime = payload.currentTime ?? 0;
      state.playing = isRemote && payload.isStreaming;
      if (payload.volume !== undefined) applyVolume(state, clamp(payload.volume, 1));
    })
    .addCase(takeOverZone.rejected, (state, { meta }) => {
      if (meta.aborted) return;
      setRemoteDeviceMode(state, isStreamingDeviceZone(meta.arg));
      state.mediaToPlay = null;
      clearTrack(state);
    })

    .addCase(moveToNext.pending, state => startLoading(state, state.queue[0]))
    .addCase(moveToPrevious.pending, state => startLoading(state, state.lastPlayedTracks.at(-1)))
    .addCase(moveToEntry.pending, (state, { meta }) => startLoading(state, meta.arg))
    .addCase(moveToNext.fulfilled, (state, { payload: track }) => {
      endLoading(state);
      if (track) moveOn(state, track);
      else if (track === null) clearTrack(state);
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

    .addCase(fetchNewTracksForQueue.fulfilled, (state, { payload }) => {
      const queue = [...state.queue, ...payload];
      state.queue = state.mediaToPlay?.type === 'playlist' ? distinctTracks(queue) : queue;
    })
    .addCase(applyPlaylistShuffle.fulfilled, (state, { payload }) => {
      if (payload?.length) state.queue = payload;
    })
    .addCase(getRecentlyPlayedTracks.pending, state => {
      state.loadingRecentlyPlayed = true;
    })
    .addCase(getRecentlyPlayedTracks.fulfilled, (state, { payload }) => {
      state.lastPlayedTracks = payload;
    })
    .addCase(increaseTime.fulfilled, (state, { payload: queueId }) => {
      if (queueId === state.currentTrack?.queueId) state.wasTracked = true;
    })

    .addMatcher(
      isAnyOf(startContext.rejected, moveToNext.rejected, moveToEntry.rejected),
      (state, { meta }) => {
        if (meta.aborted) return;
        endLoading(state);
        // A device plays on, whatever the page could not tell it.
        if (!state.remoteDeviceMode) clearTrack(state);
      },
    )
    .addMatcher(isAnyOf(getRecentlyPlayedTracks.fulfilled, getRecentlyPlayedTracks.rejected), state => {
      state.loadingRecentlyPlayed = false;
    })
    .addMatcher(isAnyOf(increaseTime.fulfilled, increaseTime.rejected), state => {
      state.sendingTrack = false;
    });
