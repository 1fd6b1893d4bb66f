import type { AppThunk } from '../core/storeTypes';

const notBuiltYet =
  (...request: unknown[]): AppThunk<Promise<unknown>> =>
  () =>
    Promise.reject(new Error(`Not built yet: ${request.join()}`));

export const nextTrack = () => notBuiltYet();
export const previousTrack = () => notBuiltYet();
export const playFromQueue = (index: number) => notBuiltYet(index);
export const fetchNewTracksForQueue = () => notBuiltYet();
export const applyPlaylistShuffle = (change: { playlistId: string; shuffle: boolean }) => notBuiltYet(change);
export const getRecentlyPlayedTracks = () => notBuiltYet();
