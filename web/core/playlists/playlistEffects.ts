import { tracksLeftPlaylist } from '../store/serviceEvents';
import type { Listen } from '../store/storeTypes';
import { waitForPlaylistChanges } from './editPlaylist';
import {
  fetchPlaylist,
  refreshPlaylist,
  refreshRecommendations,
  refreshTracks,
  refreshPlaylistAndTracks,
} from './playlistOperations';

export function startPlaylistEffects(listen: Listen): void {
  // Loads recommendations for the playlist that was just opened.
  listen({
    actionCreator: fetchPlaylist.fulfilled,
    effect: ({ meta }, { getState, dispatch }) => {
      if (getState().playlist.playlist?.id === meta.arg) void dispatch(refreshRecommendations());
    },
  });

  // If the playlist was loaded while changes to it were pending, it is loaded again after them.
  listen({
    actionCreator: fetchPlaylist.fulfilled,
    effect: async ({ meta }, { dispatch }) => {
      const hasChanged = await waitForPlaylistChanges(meta.arg).catch(() => false);
      if (hasChanged) await dispatch(refreshPlaylistAndTracks(meta.arg));
    },
  });

  // Tracks that are missing after a reload also leave the queue. Another computer may have removed them, for example.
  listen({
    actionCreator: refreshTracks.fulfilled,
    effect: ({ meta }, { getState, getOriginalState, dispatch }) => {
      const { playlist, tracks } = getOriginalState().playlist;
      if (playlist?.id !== meta.arg) return;
      const held = new Set(getState().playlist.tracks.map(({ id }) => id));
      const trackIds = tracks.map(({ id }) => id).filter(id => !held.has(id));
      if (trackIds.length > 0) dispatch(tracksLeftPlaylist({ playlistId: meta.arg, trackIds }));
    },
  });

  // The playlist's record contains the ids and metrics of its tracks. So it is reloaded if the tracks have changed.
  listen({
    actionCreator: refreshTracks.fulfilled,
    effect: ({ meta, payload }, { getState, dispatch }) => {
      const { playlist, loads } = getState().playlist;
      if (playlist?.type !== 'PLAYLIST' || playlist.id !== meta.arg || loads.record?.awaited) return;
      const shown = payload.tracks.map(({ id }) => id);
      if (playlist.tracks.join() !== shown.join()) void dispatch(refreshPlaylist(playlist.id));
    },
  });
}
