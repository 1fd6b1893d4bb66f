import type { OfflineEntry } from '../../../src/bridgeTypes';
import { getManifestEntry, getOfflineManager, getOfflineManifests } from '../../core/offline';
import { refreshPlaylist } from '../../core/playlists/playlistOperations';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { isDesktopOffline } from '../../core/service/network';
import { isRefusal } from '../../core/service/outages';
import { mainStore } from '../../core/store/mainStore';

const SETTINGS = ['shuffle', 'skipExplicit'] as const;

/** Playback settings of a playlist, which also apply to its downloaded copy. */
export type PlaylistSetting = (typeof SETTINGS)[number];

/** Without a value, the defaults are those of the playlist's page: explicit tracks are skipped, shuffle is off. */
const readSetting = (value: unknown, setting: PlaylistSetting) =>
  value === undefined ? setting === 'skipExplicit' : value === true;

/** When a setting is changed offline, the field with this name keeps the service's value until the change is sent. */
const heldName = (setting: PlaylistSetting) => `_held_${setting}`;

/**
 * Saves a setting in the downloaded copy. If it is changed offline, `sendSettings` sends it to the service later.
 * Resolves to false if there is no copy.
 */
export async function keepSetting(id: string, setting: PlaylistSetting, value: boolean): Promise<boolean> {
  const copy = getManifestEntry(await getOfflineManifests(), 'playlist', id);
  if (!copy) return false;
  const held = copy.metadata[heldName(setting)] ?? readSetting(copy.metadata[setting], setting);
  const patch = { [setting]: value, [heldName(setting)]: isDesktopOffline() ? held : null };
  return (await getOfflineManager()?.updateItemMetadata('playlist', id, patch)) ?? false;
}

/**
 * Sends settings that were changed offline to the service. If another computer has changed them there meanwhile, its
 * value wins.
 */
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
