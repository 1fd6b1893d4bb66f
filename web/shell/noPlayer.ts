import type { Reducer } from '@reduxjs/toolkit';
import type { PlayerState } from '../playback/playerTypes';

const silence: PlayerState = {
  generation: 0,
  playing: false,
  muted: false,
  currentTime: 0,
  duration: 0,
  wasTracked: false,
  sendingTrack: false,
  mediaToPlay: null,
  currentTrack: null,
  volume: 0.5,
  lastNonZeroVolume: 0.2,
  queue: [],
  lastPlayedTracks: [],
  shuffleServedIds: [],
  shuffleCycle: [],
  shufflePending: [],
  casting: false,
  castMedia: null,
  loadingRecentlyPlayed: false,
  loading: false,
  loadingTrackId: null,
  crossfadeEnabled: true,
  crossfadeDuration: 6,
  canLikeTrack: true,
  canBanTrack: true,
  remoteDeviceMode: false,
  remoteLiveProgress: false,
  remoteDeviceOnline: null,
  remoteDeviceOnlineByZoneId: {},
  remoteDeviceTransitioning: false,
  remoteCrossfade: null,
  pausedWhileLoading: false,
};

/** Stands in until the player is there. */
export const playerReducer: Reducer<PlayerState> = (state = silence) => state;
