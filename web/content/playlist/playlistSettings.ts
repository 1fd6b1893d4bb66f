import { startLatest } from '../../core/latest';
import { logError } from '../../core/log';
import { isOffline } from '../../core/network';
import { getOfflineManager } from '../../core/offline';
import { refreshPlaylist } from '../../core/playlists/playlistOperations';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { inOrder } from '../../core/inOrder';
import type { AppThunk } from '../../core/storeTypes';

/** How a playlist is played; its copy on disk plays by the same. */
type Setting = 'shuffle' | 'skipExplicit';

const showSetting =
  (id: string, setting: Setting, value: boolean): AppThunk =>
  (dispatch, getState) => {
    const { playlist } = getState().playlist;
    if (playlist?.id === id)
      dispatch(playlistActions.updatePlaylist({ playlist: { ...playlist, [setting]: value } }));
    getOfflineManager()
      ?.updateItemMetadata('playlist', id, { [setting]: value })
      .catch(() => {}); // there is no copy
  };

/** Shows at once, and is taken back when the service refuses it: then the answer is false. */
export const changeSetting =
  (id: string, setting: Setting, value: boolean): AppThunk<Promise<boolean>> =>
  async dispatch => {
    dispatch(showSetting(id, setting, value));
    if (isOffline()) return true;
    const isLatest = startLatest(`${setting} of playlist ${id}`);
    const isSettled = startLatest(`settings of playlist ${id}`);
    let isAccepted = true;
    try {
      await inOrder(`settings of playlist ${id}`, () =>
        playlistsApi.updatePlaylist(id, { [setting]: value }),
      );
    } catch (error) {
      logError('Failed to change a setting of a playlist:', error);
      isAccepted = false;
      // A later press has said what it should be now.
      if (isLatest()) dispatch(showSetting(id, setting, !value));
    }
    // Before the last change has arrived, the service's record would undo it on screen.
    if (isSettled()) await dispatch(refreshPlaylist(id));
    return isAccepted;
  };

/** Publishing is done in the panel that shares with locations. */
export const withdrawPlaylist =
  ({ id }: Playlist): AppThunk<Promise<void>> =>
  async dispatch => {
    try {
      const playlist = await playlistsApi.updatePlaylist(id, { visibility: 'private' });
      dispatch(playlistActions.updatePlaylist({ playlist }));
    } catch (error) {
      logError('Failed to update playlist visibility', error);
    }
  };
