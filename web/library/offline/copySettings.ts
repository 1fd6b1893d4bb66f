import type { OfflineEntry } from '../../../src/bridgeTypes';
import { getOfflineManager } from '../../core/offline';
import { editPlaylist } from '../../core/playlists/editPlaylist';
import { refreshPlaylist } from '../../core/playlists/playlistOperations';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { isCutOff } from '../../core/service/network';
import { isRefusal } from '../../core/service/outages';
import { mainStore } from '../../core/store/mainStore';

const SETTINGS = ['shuffle', 'skipExplicit'] as const;

/** How a playlist is played; its copy on disk plays by the same. */
export type PlaylistSetting = (typeof SETTINGS)[number];

const unsentName = (setting: PlaylistSetting) => `_unsent_${setting}`;

/** Answers whether there is a copy. What is changed without a network waits in it for the service. */
export const keepSetting = async (id: string, setting: PlaylistSetting, value: boolean): Promise<boolean> => {
  const patch = { [setting]: value, [unsentName(setting)]: isCutOff() };
  return (await getOfflineManager()?.updateItemMetadata('playlist', id, patch)) ?? false;
};

/** The service learns what was changed without a network. */
export async function sendSettings(id: string, { metadata }: OfflineEntry): Promise<void> {
  for (const setting of SETTINGS) {
    if (!metadata[unsentName(setting)]) continue;
    const value = metadata[setting] === true;
    try {
      await editPlaylist(id, () => playlistsApi.updatePlaylist(id, { [setting]: value }), 'details');
      await keepSetting(id, setting, value);
    } catch (error) {
      if (!isRefusal(error)) throw error;
      await keepSetting(id, setting, !value);
    }
    void mainStore().dispatch(refreshPlaylist(id));
  }
}
