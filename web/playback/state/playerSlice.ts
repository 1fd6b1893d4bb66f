/*
 * Turns the player's actions into its next state: which track is current, what waits in the queue,
 * what was played before, and the time, volume and loading flags around them. The plain actions
 * come from playerChanges and are handled here, while the outcomes of async operations are added
 * by addOperationCases, so both kinds write to the same state. Steps that several cases share,
 * such as beginning a track or ending the music, live in playerStateRules. The cases change an
 * Immer draft, so they may assign and splice directly.
 */
import { createSlice, original } from '@reduxjs/toolkit';
import { reuseEqual } from '../../core/store/reuseEqual';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import * as changes from './playerChanges';
import { addOperationCases } from './playerOutcomes';
import {
  applyVolume,
  beginTrack,
  clamp,
  endPendingMove,
  endLoading,
  endMusic,
  initialState,
  moveVolume,
  playLoaded,
  rememberCurrentTrack,
  setRemoteDeviceMode,
  setRemoteLiveProgress,
  startLoading,
  DEFAULT_DURATION_S,
  withoutPreview,
} from './playerStateRules';
import type { QueuedTrack } from './playerTypes';
import { distinctTracks, isSameEntry, toIds } from '../queue/queuedTracks';

/**
 * For queue and history in the mini player's window, which only needs to know whether there is a next or previous
 * track.
 */
const toPlaceholders = (isThere: boolean): QueuedTrack[] =>
  isThere ? [{ ...normalizeTrack({ id: 'placeholder' }), queueId: 0 }] : [];

/**
 * The slice creates no actions of its own: `reducers` is empty, and each case answers an action
 * that playerChanges or an async thunk defines.
 */
export const playerSlice = createSlice({
  name: 'player',
  initialState,
  reducers: {},
  extraReducers: builder => {
    builder
      .addCase(changes.setInstantPlayback, (state, { payload }) => {
        endLoading(state);
        playLoaded(state, payload.currentTrack);
        state.mediaToPlay = payload.mediaToPlay;
        state.queue = payload.queue;
        // startContext.fulfilled leaves the history alone after an instant start, so the tracks of
        // the former context have to go here.
        state.lastPlayedTracks = [];
      })
      .addCase(changes.setCurrentTrack, (state, { payload: track }) => {
        // The device goes on with its own track, so the page's state must not switch to a preview.
        if (track?.isPreview && state.remoteDeviceMode) return;
        if (track?.isPreview) endPendingMove(state);
        beginTrack(state, track);
        // Without a track the page has nothing to play. A device may play without having reported
        // a track, so its status stays.
        if (!track && !state.remoteDeviceMode) state.playing = false;
      })
      .addCase(changes.setCurrentTrackFile, (state, { payload: file }) => {
        if (state.currentTrack) state.currentTrack.file = file;
      })

      .addCase(changes.addTrackToQueue, (state, { payload }) => {
        state.queue.push(payload.track);
      })
      .addCase(changes.addTracksToQueue, (state, { payload }) => {
        state.queue.push(...payload.tracks);
      })
      .addCase(changes.removeTrackFromQueue, (state, { payload: { index } }) => {
        // An index of -1 means not found; splice(-1, 1) would remove the last entry instead of
        // none.
        if (index > -1) state.queue.splice(index, 1);
      })
      .addCase(changes.queuedTrackReloaded, (state, { payload: track }) => {
        // The new version takes the old one's place, so the order holds. If the entry has left the
        // queue meanwhile, nothing changes.
        state.queue = state.queue.map(entry => (isSameEntry(entry, track) ? track : entry));
      })
      .addCase(changes.removeTracksFromQueue, (state, { payload: { queueIds } }) => {
        state.queue = state.queue.filter(({ queueId }) => !queueIds.includes(queueId));
      })
      .addCase(changes.reorderQueue, (state, { payload: { from, to } }) => {
        // The inner splice runs first, so `to` counts in the list without the moved entry: with A,
        // B, C, D, from 0 to 2 gives B, C, A, D.
        state.queue.splice(to, 0, ...state.queue.splice(from, 1));
      })
      .addCase(changes.recordShuffleQueued, (state, { payload }) => {
        const { upcoming, tracks, pending = [], newCycle = false } = payload;
        // Pending tracks count as served, but don't belong to the cycle yet. With served 1, 2, 3,
        // upcoming 3, tracks 4 and pending 5, the served ids become 1 to 5, or 3, 4, 5 in a new
        // cycle, which itself holds only 4.
        const ids = toIds([...upcoming, ...tracks, ...pending]);
        const cycle = newCycle ? tracks : [...state.shuffleCycle, ...upcoming, ...tracks];
        state.shuffleServedIds = [...new Set(newCycle ? ids : [...state.shuffleServedIds, ...ids])];
        state.shuffleCycle = distinctTracks(cycle);
        state.shufflePending = pending;
      })
      .addCase(changes.setLoadingRecentlyPlayed, (state, { payload }) => {
        state.loadingRecentlyPlayed = payload;
      })

      .addCase(changes.setDuration, (state, { payload: seconds }) => {
        const { isPreview, duration = 0 } = state.currentTrack ?? {};
        // A preview's own length is the upper limit: 30 stays 30 even if the sound file reports
        // 180. A preview without a known length takes the reported one.
        state.duration = isPreview && duration > 0 ? Math.min(seconds, duration) : seconds;
        state.currentTime = 0;
        state.wasTracked = false;
        state.sendingTrack = false;
      })
      .addCase(changes.syncPlaybackTime, (state, { payload: seconds }) => {
        // Times that arrive before the duration is known are dropped; later ones can't pass the
        // end.
        if (state.duration) state.currentTime = Math.min(seconds, state.duration);
      })
      .addCase(changes.setTime, (state, { payload: { time } }) => {
        // Devices can't seek.
        if (!state.duration || state.remoteDeviceMode) return;
        state.currentTime = time;
        // While casting, only the displayed time moves here; in the page, seeking also starts a
        // paused track.
        if (state.casting) return;
        state.playing = true;
        state.playWhenReady = true;
      })
      .addCase(changes.sendingLastTrack, (state, { payload }) => {
        state.sendingTrack = payload;
      })

      .addCase(changes.tracksRequested, state => {
        // Stays set until fetchNewTracksForQueue delivers a list; a null result keeps it set.
        state.isQueuePending = true;
      })
      .addCase(changes.moveRequested, state => {
        state.playWhenReady = true;
      })
      .addCase(changes.movedOn, (state, { payload: track }) => {
        // Has to come before playLoaded, which puts another track in the current one's place.
        rememberCurrentTrack(state);
        const place = state.queue.findIndex(entry => isSameEntry(entry, track));
        state.mediaToPlay = track.media ?? state.mediaToPlay;
        // With A, B, C and a move to B, place is 1 and C remains. A track that isn't in the queue
        // gives -1, and the whole queue stays.
        state.queue = state.queue.slice(place + 1);
        playLoaded(state, track);
      })
      .addCase(changes.movedBack, (state, { payload: track }) => {
        state.lastPlayedTracks = state.lastPlayedTracks.filter(entry => !isSameEntry(entry, track));
        const left = withoutPreview(state.currentTrack);
        // The current track returns to the queue, where a short playlist may already have it for its next cycle.
        const others = state.queue.filter(({ id, isAddedByHand }) => isAddedByHand || id !== left[0]?.id);
        // Going back from C to B with the queue C, D gives C, D again, not C twice. Copies added
        // by hand stay, and without a track to return, nothing is filtered out.
        state.queue = [...left, ...others];
        playLoaded(state, track);
      })
      .addCase(changes.moveDeferred, state => {
        state.isMovePending = true;
        startLoading(state, null);
      })
      .addCase(changes.musicEnded, (state, { payload: own }) => {
        rememberCurrentTrack(state);
        // Only a list of tracks has null here, so a playlist or other context keeps its media.
        state.mediaToPlay ??= own ?? null;
        endMusic(state);
      })
      .addCase(changes.zoneMediaChanged, (state, { payload: own }) => {
        const isList = state.mediaToPlay === null;
        // Entries added by hand survive. In a list of tracks, those without media of their own
        // belong to the list and stay too; otherwise the old media's entries go.
        state.queue = state.queue.filter(({ isAddedByHand, media }) => isAddedByHand || (isList && !media));
        if (!isList) state.mediaToPlay = own;
      })
      .addCase(changes.setStalled, (state, { payload }) => {
        state.isStalled = payload;
      })
      .addCase(changes.updatePlayingStatus, (state, { payload }) => {
        state.playing = payload;
      })
      .addCase(changes.applyPause, state => {
        state.playing = false;
        // Also cleared so that a track that is still loading doesn't count as about to play.
        state.playWhenReady = false;
      })
      .addCase(changes.applyResumePlaying, state => {
        // With no track in the page, `playing` stays false, but the wish to play is kept for the
        // next track that loads.
        state.playing = state.currentTrack !== null || state.remoteDeviceMode;
        state.playWhenReady = true;
      })
      .addCase(changes.setPlaying, state => {
        state.playing = true;
        if (state.duration) return;
        state.duration = DEFAULT_DURATION_S;
        state.wasTracked = false;
        state.sendingTrack = false;
      })
      .addCase(changes.applyVolume, (state, { payload, meta }) => moveVolume(state, payload.volume, meta.at))
      .addCase(changes.applyToggleMute, state => {
        const isOff = state.muted || state.volume === 0;
        // A volume of 0 counts as muted. If no earlier volume is known, the sound returns at full
        // volume, 1.
        applyVolume(state, isOff ? state.lastNonZeroVolume || 1 : 0);
      })
      .addCase(changes.setCrossfadeEnabled, (state, { payload }) => {
        state.crossfadeEnabled = payload;
      })
      .addCase(changes.setCrossfadeDuration, (state, { payload: seconds }) => {
        if (seconds === undefined || !Number.isFinite(seconds)) return;
        state.crossfadeEnabled = seconds !== 0;
        // Zero switches crossfade off but keeps the last length, ready for when it is enabled
        // again.
        if (seconds !== 0) state.crossfadeDuration = Math.max(0, seconds);
      })
      .addCase(changes.setCasting, (state, { payload }) => {
        state.casting = payload;
      })

      .addCase(changes.setRemoteDeviceMode, (state, { payload }) => setRemoteDeviceMode(state, payload))
      .addCase(changes.setRemoteLiveProgress, (state, { payload }) => setRemoteLiveProgress(state, payload))
      .addCase(changes.setRemoteDeviceTransitioning, (state, { payload }) => {
        state.remoteDeviceTransitioning = payload;
      })
      .addCase(changes.setRemoteDeviceOnlineForZone, (state, { payload: { zoneId, online } }) => {
        // Undefined is stored as well: selectIsDeviceOnline then falls back to the zone's own
        // `online`.
        state.remoteDeviceOnlineByZoneId[zoneId] = online;
      })
      .addCase(changes.applyRemoteCrossfade, (state, { payload }) => {
        state.remoteCrossfade = payload;
      })
      .addCase(changes.syncCurrentTrackFromZone, (state, { payload }) => {
        const { current: track, playing, mediaToPlay, currentTime, volume } = payload;
        if (track) {
          const { id, queueId = 0 } = state.currentTrack ?? {};
          // The same track keeps its queueId, so repeated reports don't make it look like a new
          // entry; a different track gets 0.
          const entry = { ...track, queueId: id === track.id ? queueId : 0 };
          state.currentTrack = reuseEqual(original(state)?.currentTrack, entry);
          state.duration = track.duration || 0;
        }
        if (playing !== undefined) state.playing = playing;
        if (mediaToPlay) state.mediaToPlay = reuseEqual(original(state)?.mediaToPlay, mediaToPlay);
        // Uses the duration set just above, so the order matters. A duration of 0 means unknown
        // and sets no upper limit.
        if (currentTime !== undefined) state.currentTime = clamp(currentTime, state.duration || Infinity);
        if (volume !== undefined) applyVolume(state, clamp(volume, 1));
      })
      .addCase(changes.syncFromMiniPlayer, (state, { payload }) => {
        const { currentTrack, volume, hasNext, hasPrevious, ...rest } = payload;
        // Messages may be partial: undefined leaves a field as it is, while a null track clears
        // it.
        if (currentTrack !== undefined) state.currentTrack = currentTrack && { ...currentTrack, queueId: 0 };
        if (volume !== undefined) applyVolume(state, volume);
        if (hasNext !== undefined) state.queue = toPlaceholders(hasNext);
        if (hasPrevious !== undefined) state.lastPlayedTracks = toPlaceholders(hasPrevious);
        for (const field of ['playing', 'isStalled', 'canLikeTrack', 'canBanTrack'] as const)
          state[field] = rest[field] ?? state[field];
        // Runs after applyVolume, so a lastNonZeroVolume in the message has the final say. Zero is
        // a valid value and is taken over.
        for (const field of ['currentTime', 'duration', 'lastNonZeroVolume'] as const)
          state[field] = rest[field] ?? state[field];
      });
    // Has to come last: it adds a matcher, and the builder accepts no further addCase after that.
    addOperationCases(builder);
  },
});
