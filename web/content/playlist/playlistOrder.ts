import i18next from 'i18next';
import { logError } from '../../core/log';
import { editPlaylist } from '../../core/playlists/editPlaylist';
import { refreshTracks, refreshPlaylistAndTracks } from '../../core/playlists/playlistOperations';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import type { AppThunk } from '../../core/store/storeTypes';
import { showErrorToast, showInfoToast, showSuccessToast } from '../../core/toasts';
import type { Track } from '../../core/tracks/trackTypes';
import { completeOrder } from './playlistRows';

const translate = (key: string) => i18next.t(key, { ns: 'playlist' });

/** Updates the ids in the playlist, because the player continues in their order. */
const updateTrackIds =
  (id: string): AppThunk =>
  (dispatch, getState) => {
    const { playlist, tracks } = getState().playlist;
    if (playlist?.type !== 'PLAYLIST' || playlist.id !== id) return;
    const order = completeOrder(tracks, playlist.tracks);
    dispatch(playlistActions.updatePlaylist({ playlist: { ...playlist, tracks: order } }));
  };

/** Moves a track of the open playlist. If that fails, the track moves back, and the playlist is reloaded. */
export const moveTrack =
  (id: string, from: number, to: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const before = getState().playlist.tracks;
    const moved = before[from];
    // Tracks that wait for a licence always stay at the end.
    const place = Math.min(to, before.length - 1);
    if (!moved || place === from) return;
    dispatch(playlistActions.reorderTracks({ from, to: place }));
    const after = getState().playlist.tracks;
    try {
      await editPlaylist(id, () => playlistsApi.reorderPlaylistTrack(id, moved.id, place));
      dispatch(updateTrackIds(id));
    } catch (error) {
      logError('Failed to move a track of a playlist:', error);
      if (getState().playlist.tracks === after) dispatch(playlistActions.setTracks({ tracks: before }));
      void dispatch(refreshPlaylistAndTracks(id));
      showErrorToast(translate('Failed to save track order'));
    }
  };

/**
 * Saves the sorted order, and resolves to false if it wasn't saved. The service only accepts a complete list of ids. If
 * other users have removed tracks meanwhile, the list would restore them, so the playlist is reloaded instead.
 */
export const saveOrder =
  (id: string, sorted: Track[]): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    try {
      const order = await editPlaylist(id, async () => {
        const { tracks: listed } = await playlistsApi.getPlaylist(id);
        const held = new Set(listed);
        if (!sorted.every(track => held.has(track.id))) return null;
        const tracks = completeOrder(sorted, listed);
        await playlistsApi.updatePlaylist(id, { tracks });
        return tracks;
      });
      if (!order) {
        showInfoToast(translate('orderNotSaved'));
        void dispatch(refreshPlaylistAndTracks(id));
        return false;
      }
      if (getState().playlist.playlist?.id === id) dispatch(playlistActions.setTracks({ tracks: sorted }));
      // Other users have added tracks, which are now at the end.
      if (order.length > sorted.length) void dispatch(refreshTracks(id));
      showSuccessToast(translate('Sort order saved successfully'));
      return true;
    } catch (error) {
      logError('Failed to save the order of a playlist:', error);
      return false;
    }
  };
