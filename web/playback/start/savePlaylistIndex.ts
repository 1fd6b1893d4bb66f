import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import type { Playlist } from '../../core/playlists/playlistTypes';
import type { AppThunk } from '../../core/storeTypes';
import { startIndexForPlaylist } from './playlistContext';

/** Where the service begins with the playlist. */
export const savePlaylistIndex =
  (playlistId: string, index: number): AppThunk<Promise<Playlist>> =>
  async (dispatch, getState) => {
    const playlist = await playlistsApi.updatePlaylist(playlistId, {
      index: startIndexForPlaylist(getState(), playlistId, index),
    });
    dispatch(playlistActions.updatePlaylist({ playlist }));
    return playlist;
  };
