import type { OfflineType } from '../../../src/bridgeTypes';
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

type DownloadedCopy = { item: ServedPlaylist & ServedStation; tracks: Track[] };

/** The signed-in user's own finished copy; what others downloaded on this computer stays theirs. */
export async function findDownloadedCopy(type: OfflineType, id: string): Promise<DownloadedCopy | null> {
  const entry = getManifestEntry(await getOfflineManifests(), type, id);
  const userId = selectUserId(mainStore().getState());
  if (entry?.status !== 'downloaded' || !userId || entry.metadata._offlineUserId !== userId) return null;
  // The host keeps the records that this page once handed over.
  const { metadata, tracks } = entry as unknown as {
    metadata: DownloadedCopy['item'];
    tracks: ServedTrack[];
  };
  return { item: metadata, tracks: tracks.map(normalizeTrack) };
}
