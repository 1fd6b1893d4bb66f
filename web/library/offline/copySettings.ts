import type { OfflineEntry } from '../../../src/bridgeTypes';
import { getManifestEntry, getOfflineManager, getOfflineManifests } from '../../core/offline';
import { refreshPlaylist } from '../../core/playlists/playlistOperations';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { isDesktopOffline } from '../../core/service/network';
import { isRefusal } from '../../core/service/outages';
import { mainStore } from '../../core/store/mainStore';

const SETTINGS = ['shuffle', 'skipExplicit'] as const;

/** How a playlist is played; its copy on disk plays by the same. */
export type PlaylistSetting = (typeof SETTINGS)[number];

/** What nobody has set is as the page's switch shows it: songs with explicit lyrics are skipped. */
const readSetting = (value: unknown, setting: PlaylistSetting) =>
  value === undefined ? setting === 'skipExplicit' : value === true;

/** Under this name the copy says what the service held before the setting was changed without a network. */
const heldName = (setting: PlaylistSetting) => `_held_${setting}`;

/** Answers whether there is a copy. What is changed without a network waits in it for the service. */
export async function keepSetting(id: string, setting: PlaylistSetting, value: boolean): Promise<boolean> {
  const copy = getManifestEntry(await getOfflineManifests(), 'playlist', id);
  if (!copy) return false;
  const held = copy.metadata[heldName(setting)] ?? readSetting(copy.metadata[setting], setting);
  const patch = { [setting]: value, [heldName(setting)]: isDesktopOffline() ? held : null };
  return (await getOfflineManager()?.updateItemMetadata('playlist', id, patch)) ?? false;
}

/** The service learns what was changed without a network, unless others have changed it since: then that counts. */
export async function sendSettings(id: string, { metadata }: OfflineEntry): Promise<void> {
  for (const setting of SETTINGS) {
    const held = metadata[heldName(setting)];
    if (typeof held !== 'boolean') continue;
    const wanted = readSetting(metadata[setting], setting);
    let now = readSetting((await playlistsApi.getPlaylist(id))[setting], setting);
    if (now === held && now !== wanted) {
      try {
        await playlistsApi.updatePlaylist(id, { [setting]: wanted });
        now = wanted;
      } catch (error) {
        if (!isRefusal(error)) throw error;
      }
    }
    await keepSetting(id, setting, now);
    void mainStore().dispatch(refreshPlaylist(id));
  }
}
