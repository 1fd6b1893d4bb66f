/*
 * Looks for a track's id among the open playlist's loaded tracks; waiting tracks don't count.
 */
import type { RootState } from '../store/rootState';

export const isTrackInOpenPlaylist = (state: RootState, trackId: string) =>
  state.playlist.tracks.some(track => track.id === trackId);
