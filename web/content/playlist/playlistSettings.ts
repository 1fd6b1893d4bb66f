import { logError } from '../../core/log';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import { inOrder } from '../../core/requests/inOrder';
import { startLatest } from '../../core/requests/latest';
import { isCutOff } from '../../core/service/network';
import type { AppThunk } from '../../core/store/storeTypes';
import { keepSetting, type PlaylistSetting } from '../../library/offline/copySettings';

/** On screen and on disk. Answers whether there is a copy. */
const showSetting =
  (id: string, setting: PlaylistSetting, value: boolean): AppThunk<Promise<boolean>> =>
  (dispatch, getState) => {
    const { playlist } = getState().playlist;
    if (playlist?.id === id)
      dispatch(playlistActions.updatePlaylist({ playlist: { ...playlist, [setting]: value } }));
    return keepSetting(id, setting, value).catch(() => false);
  };

/** What the service holds of a setting, once it has answered all changes that are on their way. */
const held = new Map<string, Promise<boolean>>();

/** Shows at once, and is taken back when the service refuses it: then the answer is false. */
export const changeSetting =
  (id: string, setting: PlaylistSetting, value: boolean): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const shown = getState().playlist.playlist?.[setting] ?? !value;
    const isKept = dispatch(showSetting(id, setting, value));
    // The copy waits with it for the service.
    if (isCutOff() && (await isKept)) return true;
    const key = `${setting} of playlist ${id}`;
    const isLatest = startLatest(key);
    const before = held.get(key) ?? shown;
    const change = inOrder(key, () => playlistsApi.updatePlaylist(id, { [setting]: value }));
    const after = change.then(
      () => value,
      () => before,
    );
    held.set(key, after);
    try {
      await change;
      return true;
    } catch (error) {
      logError('Failed to change a setting of a playlist:', error);
      // A later press has said what it should be now.
      if (isLatest()) void dispatch(showSetting(id, setting, await before));
      return false;
    } finally {
      if (held.get(key) === after) held.delete(key);
    }
  };

/** Publishing is done in the panel that shares with locations. */
export async function withdrawPlaylist(id: string) {
  try {
    await playlistsApi.updatePlaylist(id, { visibility: 'private' });
  } catch (error) {
    logError('Failed to update playlist visibility', error);
  }
}
