import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import type { Playlist } from '../../core/playlists/playlistTypes';
import type { AppThunk } from '../../core/storeTypes';
import type { PlayRequest } from '../state/playerTypes';
import { startIndexForPlaylist } from './playlistContext';

/** Where the service begins with the playlist: at the pressed track, as far as the page knows its place. */
export const savePlaylistIndex =
  (playlistId: string, { index = 0 }: PlayRequest): AppThunk<Promise<Playlist>> =>
  async (dispatch, getState) => {
    const playlist = await playlistsApi.updatePlaylist(playlistId, {
      index: startIndexForPlaylist(getState(), playlistId, index),
    });
    dispatch(playlistActions.updatePlaylist({ playlist }));
    return playlist;
  };
