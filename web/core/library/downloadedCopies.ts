import type { OfflineEntry, OfflineType } from '../../../src/bridgeTypes';
import { selectUserId } from '../auth/authSelectors';
import { mainStore } from '../mainStore';
import { isCutOff } from '../network';
import { getManifestEntry, getOfflineManager, getOfflineManifests } from '../offline';
import type { ServedPlaylist } from '../playlists/playlistRecords';
import type { ServedStation } from '../stations/stationRecords';
import { normalizeTrack } from '../tracks/trackRecords';
import type { ServedTrack, Track } from '../tracks/trackTypes';

/** Without a network the desktop build shows and plays what lies on disk. */
export const isOnDiskOnly = () => isCutOff() && getOfflineManager() !== null;

export type DownloadedCopy = { item: ServedPlaylist & ServedStation; tracks: Track[] };

/** What others downloaded on this computer stays theirs. */
function readOwn(entry: OfflineEntry | undefined): DownloadedCopy | null {
  const userId = selectUserId(mainStore().getState());
  if (entry?.status !== 'downloaded' || !userId || entry.metadata._offlineUserId !== userId) return null;
  // The host keeps the records that this page once handed over.
  const { metadata, tracks } = entry as unknown as {
    metadata: DownloadedCopy['item'];
    tracks: ServedTrack[];
  };
  return { item: metadata, tracks: tracks.map(normalizeTrack) };
}

/** The signed-in user's own finished copy. */
export const findDownloadedCopy = async (type: OfflineType, id: string): Promise<DownloadedCopy | null> =>
  readOwn(getManifestEntry(await getOfflineManifests(), type, id));

/** All of the signed-in user's own finished copies, by kind and id. */
export async function findDownloadedCopies() {
  const { playlists = {}, stations = {} } = (await getOfflineManifests()) ?? {};
  const list = (type: OfflineType, entries: Record<string, OfflineEntry>) =>
    Object.entries(entries).flatMap(([id, entry]) => {
      const copy = readOwn(entry);
      return copy ? [{ type, id, copy }] : [];
    });
  return [...list('playlist', playlists), ...list('station', stations)];
}
