import type { Listen } from '../storeTypes';
import {
  fetchPlaylist,
  refresh,
  refreshPlaylist,
  refreshRecommendations,
  refreshTracks,
} from './playlistOperations';

export function startPlaylistEffects(listen: Listen): void {
  // Recommendations follow the playlist just loaded.
  for (const actionCreator of [fetchPlaylist.fulfilled, refresh.fulfilled]) {
    listen({
      actionCreator,
      effect: ({ meta }, { getState, dispatch }) => {
        if (getState().playlist.playlist?.id === meta.arg) void dispatch(refreshRecommendations());
      },
    });
  }

  // The record lists and measures the tracks, too: once an import has brought some, it is out of date.
  listen({
    actionCreator: refreshTracks.fulfilled,
    effect: ({ meta, payload }, { getState, dispatch }) => {
      const { playlist, loads } = getState().playlist;
      if (playlist?.type !== 'PLAYLIST' || playlist.id !== meta.arg || loads.record?.awaited) return;
      const listed = new Set(playlist.tracks);
      if (payload.tracks.some(({ id }) => !listed.has(id))) void dispatch(refreshPlaylist(playlist.id));
    },
  });
}
