import type { Listen } from '../storeTypes';
import { fetchPlaylist, refresh, refreshRecommendations } from './playlistOperations';

/** Recommendations follow the playlist just loaded. */
export function startPlaylistEffects(listen: Listen): void {
  for (const actionCreator of [fetchPlaylist.fulfilled, refresh.fulfilled]) {
    listen({
      actionCreator,
      effect: ({ meta }, { getState, dispatch }) => {
        if (getState().playlist.playlist?.id === meta.arg) void dispatch(refreshRecommendations());
      },
    });
  }
}
