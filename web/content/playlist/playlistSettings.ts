import { logError } from '../../core/log';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import { inOrder } from '../../core/requests/inOrder';
import { isDesktopOffline } from '../../core/service/network';
import type { AppThunk } from '../../core/store/storeTypes';
import { keepSetting, type PlaylistSetting } from '../../library/offline/copySettings';

/** Shows a setting on the page, and saves it in the downloaded copy. Resolves to false if there is no copy. */
const showSetting =
  (id: string, setting: PlaylistSetting, value: boolean): AppThunk<Promise<boolean>> =>
  (dispatch, getState) => {
    const { playlist } = getState().playlist;
    if (playlist?.id === id)
      dispatch(playlistActions.updatePlaylist({ playlist: { ...playlist, [setting]: value } }));
    return keepSetting(id, setting, value).catch(() => false);
  };

/** The latest change of each setting while its request is pending. */
const lastPresses = new Map<string, { value: boolean }>();

/** Changes a setting on the page at once. If the request fails, reverts it and resolves to false. */
export const changeSetting =
  (id: string, setting: PlaylistSetting, value: boolean): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const isKept = dispatch(showSetting(id, setting, value));
    // The downloaded copy keeps the change until the application is online again.
    if (isDesktopOffline() && (await isKept)) return true;
    const key = `${setting} of playlist ${id}`;
    const press = { value };
    lastPresses.set(key, press);
    const isLast = () => lastPresses.get(key) === press;
    try {
      await inOrder(key, () => playlistsApi.updatePlaylist(id, { [setting]: value }));
      // The response has replaced a newer change on the page.
      if (!isLast()) void dispatch(showSetting(id, setting, lastPresses.get(key)?.value ?? value));
      return true;
    } catch (error) {
      logError('Failed to change a setting of a playlist:', error);
      const held = await playlistsApi.getPlaylist(id).catch(() => undefined);
      if (isLast()) void dispatch(showSetting(id, setting, held?.[setting] ?? !value));
      return false;
    } finally {
      if (isLast()) lastPresses.delete(key);
    }
  };

/** Makes a playlist private. To publish one, the user opens the share dialog. */
export async function withdrawPlaylist(id: string) {
  try {
    await playlistsApi.updatePlaylist(id, { visibility: 'private' });
  } catch (error) {
    logError('Failed to update playlist visibility', error);
  }
}
