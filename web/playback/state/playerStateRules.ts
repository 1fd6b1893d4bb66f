import type { Track } from '../../core/tracks/trackTypes';
import type { PlayerState, QueuedTrack } from './playerTypes';
import { isSameEntry } from '../queue/queuedTracks';

const HISTORY_SIZE = 20;
/** In seconds. `setPlaying` sets it if the duration of the track is unknown. */
export const DEFAULT_DURATION_S = 118.93551;

export const initialState: PlayerState = {
  startNumber: 0,
  playing: false,
  isStalled: false,
  muted: false,
  currentTime: 0,
  duration: 0,
  wasTracked: false,
  sendingTrack: false,
  mediaToPlay: null,
  currentTrack: null,
  volume: 0.5,
  lastNonZeroVolume: 0.2,
  volumeMovedAt: -Infinity,
  pageVolume: null,
  queue: [],
  isQueuePending: false,
  lastPlayedTracks: [],
  shuffleServedIds: [],
  shuffleCycle: [],
  shufflePending: [],
  casting: false,
  isMovePending: false,
  loadingRecentlyPlayed: false,
  zoneId: null,
  waitingZoneId: null,
  loading: false,
  loadingTrackId: null,
  playWhenReady: true,
  crossfadeEnabled: true,
  crossfadeDuration: 6,
  canLikeTrack: true,
  canBanTrack: true,
  remoteDeviceMode: false,
  remoteLiveProgress: false,
  remoteDeviceOnlineByZoneId: {},
  remoteDeviceTransitioning: false,
  remoteCrossfade: null,
};

export const clamp = (value: number, highest: number) => Math.min(Math.max(value, 0), highest);

export function beginTrack(state: PlayerState, track: QueuedTrack | null) {
  state.currentTrack = track;
  state.duration = track?.duration || 0;
  state.currentTime = 0;
  state.wasTracked = false;
  state.sendingTrack = false;
}

/** Called when there is no next track: a schedule waits for its next slot, other music ends. */
export function endMusic(state: PlayerState) {
  const isWaiting = state.mediaToPlay?.type === 'schedule' && !state.remoteDeviceMode;
  beginTrack(state, null);
  endLoading(state);
  state.queue = isWaiting ? state.queue.filter(({ isAddedByHand }) => isAddedByHand) : [];
  state.isQueuePending = false;
  state.isMovePending = isWaiting;
  state.playing = isWaiting && state.playWhenReady;
}

/** Replaces the tracks from the service. Those added by the user stay in front, and no track comes twice. */
export function replaceServed(state: PlayerState, served: QueuedTrack[]) {
  const added = state.queue.filter(
    entry => entry.isAddedByHand && !served.some(each => isSameEntry(each, entry)),
  );
  state.queue = [...added, ...served.filter(({ id }) => !added.some(each => each.id === id))];
}

/** A track plays and the queue is empty: more tracks must be requested. */
export const isLastKnownTrack = ({ currentTrack, queue, remoteDeviceMode }: PlayerState) =>
  currentTrack !== null && queue.length === 0 && !remoteDeviceMode;

/**
 * Sets the volume. "Unmute" restores the previous one. Dragging a slider makes many changes: with `isContinued` on all
 * except the first, "Unmute" restores the volume from before the drag.
 */
export function applyVolume(state: PlayerState, volume: number, isContinued = false) {
  if (state.volume > 0 && !isContinued) state.lastNonZeroVolume = state.volume;
  state.volume = volume;
  state.muted = volume === 0;
}

const MOVEMENT_PAUSE_MS = 1_000;

/** Dragging a slider or holding a key sends many changes: those less than a second apart count as one. */
export function moveVolume(state: PlayerState, volume: number, at: number) {
  applyVolume(state, volume, at - state.volumeMovedAt < MOVEMENT_PAUSE_MS);
  state.volumeMovedAt = at;
}

export function restartShuffleCycle(state: PlayerState) {
  state.shuffleServedIds = [];
  state.shuffleCycle = [];
  state.shufflePending = [];
}

export function startLoading(state: PlayerState, track: Track | null | undefined) {
  state.loading = true;
  state.loadingTrackId = track?.id ?? null;
}

export function endLoading(state: PlayerState) {
  state.loading = false;
  state.loadingTrackId = null;
}

/** Leaves out previews, so that "Previous" never returns to one. */
export const withoutPreview = (track: QueuedTrack | null) => (track && !track.isPreview ? [track] : []);

export function rememberCurrentTrack(state: PlayerState) {
  const history = [...state.lastPlayedTracks, ...withoutPreview(state.currentTrack)];
  state.lastPlayedTracks = history.slice(-HISTORY_SIZE);
}

export function endPendingMove(state: PlayerState) {
  if (state.isMovePending) endLoading(state);
  state.isMovePending = false;
}

export function playLoaded(state: PlayerState, track: QueuedTrack) {
  beginTrack(state, track);
  endPendingMove(state);
  state.playing = state.playWhenReady;
}

/** A schedule is between two slots and will start by itself. */
export const isWaitingForSlot = ({ playing, currentTrack, mediaToPlay, remoteDeviceMode }: PlayerState) =>
  playing && !currentTrack && mediaToPlay?.type === 'schedule' && !remoteDeviceMode;

export function setRemoteLiveProgress(state: PlayerState, isLive: boolean) {
  state.remoteLiveProgress = isLive;
  if (!isLive) state.remoteDeviceTransitioning = false;
}

export function setRemoteDeviceMode(state: PlayerState, isRemote: boolean) {
  const { volume, muted, lastNonZeroVolume } = state;
  if (isRemote && !state.remoteDeviceMode) state.pageVolume = { volume, muted, lastNonZeroVolume };
  state.remoteDeviceMode = isRemote;
  if (isRemote) return;
  if (state.pageVolume) Object.assign(state, state.pageVolume);
  state.pageVolume = null;
  setRemoteLiveProgress(state, false);
  state.remoteCrossfade = null;
}
