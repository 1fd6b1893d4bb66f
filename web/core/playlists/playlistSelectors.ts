import type { RootState } from '../rootState';

export const isTrackInOpenPlaylist = (state: RootState, trackId: string) =>
  state.playlist.tracks.some(track => track.id === trackId);
