import i18next from 'i18next';
import { inOrder } from '../../core/inOrder';
import { logError } from '../../core/log';
import { refreshPlaylist, refreshTracks } from '../../core/playlists/playlistOperations';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import type { AppThunk } from '../../core/storeTypes';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import type { Track } from '../../core/tracks/trackTypes';
import { completeOrder } from './playlistRows';

const translate = (key: string) => i18next.t(key, { ns: 'playlist' });
const inTurn = <T>(id: string, task: () => Promise<T>) => inOrder(`order of playlist ${id}`, task);

/** The player goes on by the record's own list of ids. */
const noteOrder =
  (id: string): AppThunk =>
  (dispatch, getState) => {
    const { playlist, tracks } = getState().playlist;
    if (playlist?.type !== 'PLAYLIST' || playlist.id !== id) return;
    const order = completeOrder(tracks, playlist.tracks);
    dispatch(playlistActions.updatePlaylist({ playlist: { ...playlist, tracks: order } }));
  };

/** With all changes of the order that are still on their way. */
const reload =
  (id: string): AppThunk =>
  dispatch =>
    void inTurn(id, () => Promise.all([dispatch(refreshPlaylist(id)), dispatch(refreshTracks(id))]));

/** Moves a track of the open playlist. A refusal puts it back, unless the list has changed meanwhile. */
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
      await inTurn(id, () => playlistsApi.reorderPlaylistTrack(id, moved.id, place));
      dispatch(noteOrder(id));
    } catch (error) {
      logError('Failed to move a track of a playlist:', error);
      const { playlist, tracks } = getState().playlist;
      if (playlist?.id === id && tracks === after) {
        dispatch(playlistActions.setTracks({ tracks: before }));
        dispatch(noteOrder(id));
      } else {
        dispatch(reload(id));
      }
      showErrorToast(translate('Failed to save track order'));
    }
  };

/** Makes a sorted order the playlist's own; says whether the service agreed. */
export const saveOrder =
  (id: string, sorted: Track[]): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const { playlist, tracks } = getState().playlist;
    if (playlist?.type !== 'PLAYLIST') return false;
    let isChanged = false;
    try {
      await inTurn(id, async () => {
        // The service takes the list only as a whole, and another computer may have changed it.
        const { tracks: held } = await playlistsApi.getPlaylist(id);
        const kept = new Set(held);
        isChanged = held.join() !== playlist.tracks.join();
        const order = completeOrder(
          sorted.filter(track => kept.has(track.id)),
          held,
        );
        await playlistsApi.updatePlaylist(id, { tracks: order });
      });
    } catch (error) {
      logError('Failed to save the order of a playlist:', error);
      return false;
    }
    const { playlist: open, tracks: present } = getState().playlist;
    if (open?.id === id && present === tracks && !isChanged) {
      dispatch(playlistActions.setTracks({ tracks: sorted }));
      dispatch(noteOrder(id));
    } else {
      dispatch(reload(id));
    }
    showSuccessToast(translate('Sort order saved successfully'));
    return true;
  };
