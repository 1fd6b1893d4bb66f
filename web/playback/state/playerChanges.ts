import { createAction } from '@reduxjs/toolkit';
import type { MiniPlayerState } from '../../../src/bridgeTypes';
import type { Track } from '../../core/tracks/trackTypes';
import type { MediaContext } from '../../core/zones/zoneTypes';
import type { QueuedTrack, RemoteCrossfade, ZonePlayback } from './playerTypes';
import { toQueued } from '../queue/queuedTracks';

// Plain actions that change the player's state. Operations dispatch them, too.

/** Plays a track before the service has responded. `queue` holds the tracks after it, as far as the page knows them. */
export const setInstantPlayback = createAction<{
  currentTrack: QueuedTrack;
  mediaToPlay: MediaContext;
  queue: QueuedTrack[];
}>('player/setInstantPlayback');
export const setCurrentTrack = createAction('player/setCurrentTrack', (track: Track | null) => ({
  payload: track && toQueued(track),
}));
export const setCurrentTrackFile = createAction<string>('player/setCurrentTrackFile');

export const addTrackToQueue = createAction('player/addTrackToQueue', ({ track }: { track: Track }) => ({
  payload: { track: { ...toQueued(track), isAddedByHand: true } },
}));
export const addTracksToQueue = createAction(
  'player/addTracksToQueue',
  ({ tracks }: { tracks: Track[] }) => ({
    payload: { tracks: tracks.map(track => ({ ...toQueued(track), isAddedByHand: true })) },
  }),
);
export const removeTrackFromQueue = createAction<{ index: number }>('player/removeTrackFromQueue');
export const queuedTrackReloaded = createAction<QueuedTrack>('player/queuedTrackReloaded');
export const removeTracksFromQueue = createAction<{ queueIds: number[] }>('player/removeTracksFromQueue');
export const reorderQueue = createAction<{ from: number; to: number }>('player/reorderQueue');
export const recordShuffleQueued = createAction<{
  upcoming: Track[];
  tracks: Track[];
  pending?: Track[];
  newCycle?: boolean;
}>('player/recordShuffleQueued');
export const setLoadingRecentlyPlayed = createAction<boolean>('player/setLoadingRecentlyPlayed');

/** The queue needs more tracks. */
export const tracksRequested = createAction('player/tracksRequested');
/** The user or the end of a track requests another track. It plays when it is loaded, even if the player was paused. */
export const moveRequested = createAction('player/moveRequested');
/** Plays an entry of the queue, and removes it and all entries before it. */
export const movedOn = createAction<QueuedTrack>('player/movedOn');
export const movedBack = createAction<QueuedTrack>('player/movedBack');
/** There is no next track yet: the player moves on as soon as one arrives. */
export const moveDeferred = createAction('player/moveDeferred');
/**
 * There is no next track. The payload is the zone's own media: after a list of tracks, the player shows these again.
 */
export const musicEnded = createAction<MediaContext | undefined>('player/musicEnded');
/** The zone got other media, for example from another computer. They play after the current track. */
export const zoneMediaChanged = createAction<MediaContext>('player/zoneMediaChanged');

/** Seconds, as in `syncPlaybackTime`. */
export const setDuration = createAction<number>('player/setDuration');
export const syncPlaybackTime = createAction<number>('player/syncPlaybackTime');
/** With `shouldSeek`, the page or the cast speaker also seeks to this time. */
export const setTime = createAction<{ time: number; shouldSeek?: boolean }>('player/setTime');

export const setStalled = createAction<boolean>('player/setStalled');
export const updatePlayingStatus = createAction<boolean>('player/updatePlayingStatus');
export const applyPause = createAction('player/applyPause');
export const applyResumePlaying = createAction('player/applyResumePlaying');
export const setPlaying = createAction('player/setPlaying');
export const applyVolume = createAction('player/applyVolume', (payload: { volume: number }) => ({
  payload,
  meta: { at: performance.now() },
}));
export const applyToggleMute = createAction('player/applyToggleMute');
export const setCrossfadeEnabled = createAction<boolean>('player/setCrossfadeEnabled');
export const setCrossfadeDuration = createAction<number | undefined>('player/setCrossfadeDuration');

export const setCasting = createAction<boolean>('player/setCasting');

export const setRemoteDeviceMode = createAction<boolean>('player/setRemoteDeviceMode');
export const setRemoteLiveProgress = createAction<boolean>('player/setRemoteLiveProgress');
export const setRemoteDeviceTransitioning = createAction<boolean>('player/setRemoteDeviceTransitioning');
export const setRemoteDeviceOnlineForZone = createAction<{ zoneId: string; online: boolean | undefined }>(
  'player/setRemoteDeviceOnlineForZone',
);
export const applyRemoteCrossfade = createAction<RemoteCrossfade | null>('player/applyRemoteCrossfade');
export const syncCurrentTrackFromZone = createAction<ZonePlayback>('player/syncCurrentTrackFromZone');

/** Whether the current track's play is being reported to the service. */
export const sendingLastTrack = createAction<boolean>('player/sendingLastTrack');
export const syncFromMiniPlayer = createAction<MiniPlayerState<Track>>('player/syncFromMiniPlayer');
