import i18next from 'i18next';
import { logError } from '../../core/log';
import { editPlaylist } from '../../core/playlists/editPlaylist';
import { refreshTracks, renewPlaylist } from '../../core/playlists/playlistOperations';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import type { AppThunk } from '../../core/store/storeTypes';
import { showErrorToast, showInfoToast, showSuccessToast } from '../../core/toasts';
import type { Track } from '../../core/tracks/trackTypes';
import { completeOrder } from './playlistRows';

const translate = (key: string) => i18next.t(key, { ns: 'playlist' });

/** The player goes on by the record's own list of ids. */
const noteOrder =
  (id: string): AppThunk =>
  (dispatch, getState) => {
    const { playlist, tracks } = getState().playlist;
    if (playlist?.type !== 'PLAYLIST' || playlist.id !== id) return;
    const order = completeOrder(tracks, playlist.tracks);
    dispatch(playlistActions.updatePlaylist({ playlist: { ...playlist, tracks: order } }));
  };

/** Moves a track of the open playlist. A refusal puts it back, and shows what others have changed meanwhile. */
export const moveTrack =
  (id: string, from: number, to: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const before = getState().playlist.tracks;
    const moved = before[from];
    // Behind the last track stand those that wait for a licence.
    const place = Math.min(to, before.length - 1);
    if (!moved || place === from) return;
    dispatch(playlistActions.reorderTracks({ from, to: place }));
    const after = getState().playlist.tracks;
    try {
      await editPlaylist(id, () => playlistsApi.reorderPlaylistTrack(id, moved.id, place));
      dispatch(noteOrder(id));
    } catch (error) {
      logError('Failed to move a track of a playlist:', error);
      if (getState().playlist.tracks === after) dispatch(playlistActions.setTracks({ tracks: before }));
      void dispatch(renewPlaylist(id));
      showErrorToast(translate('Failed to save track order'));
    }
  };

/**
 * Makes a sorted order the playlist's own; says whether the service has taken it. An order is a whole list, which would
 * bring back what others have removed: then the page shows the songs as they are now instead.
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
        void dispatch(renewPlaylist(id));
        return false;
      }
      if (getState().playlist.playlist?.id === id) dispatch(playlistActions.setTracks({ tracks: sorted }));
      // Others have added songs, which stand at the end.
      if (order.length > sorted.length) void dispatch(refreshTracks(id));
      showSuccessToast(translate('Sort order saved successfully'));
      return true;
    } catch (error) {
      logError('Failed to save the order of a playlist:', error);
      return false;
    }
  };
