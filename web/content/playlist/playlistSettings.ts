import { logError } from '../../core/log';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import { inOrder } from '../../core/requests/inOrder';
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

/** The last press on each setting until it is answered. */
const lastPresses = new Map<string, { value: boolean }>();

/** Shows at once, and is taken back when the service refuses it: then the answer is false. */
export const changeSetting =
  (id: string, setting: PlaylistSetting, value: boolean): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const isKept = dispatch(showSetting(id, setting, value));
    // The copy waits with it for the service.
    if (isCutOff() && (await isKept)) return true;
    const key = `${setting} of playlist ${id}`;
    const press = { value };
    lastPresses.set(key, press);
    const isLast = () => lastPresses.get(key) === press;
    try {
      await inOrder(key, () => playlistsApi.updatePlaylist(id, { [setting]: value }));
      // The answer has shown this one again.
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

/** Publishing is done in the panel that shares with locations. */
export async function withdrawPlaylist(id: string) {
  try {
    await playlistsApi.updatePlaylist(id, { visibility: 'private' });
  } catch (error) {
    logError('Failed to update playlist visibility', error);
  }
}
