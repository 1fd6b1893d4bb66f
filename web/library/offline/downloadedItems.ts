import type { OfflineEntry, OfflineManifests } from '../../../src/bridgeTypes';
import { normalizePlaylist, type ServedPlaylist } from '../../core/playlists/playlistRecords';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { normalizeStation, type ServedStation } from '../../core/stations/stationRecords';
import type { Station } from '../../core/stations/stationTypes';

/**
 * The user's finished copies. The section that a copy lies in says what it is: the record was kept as it
 * came, and that of a pre-made station still calls itself one.
 */
export function readDownloadedItems(
  manifests: OfflineManifests | null | undefined,
  userId: string | null,
): (Station | Playlist)[] {
  const read = (entries: Record<string, OfflineEntry> = {}) =>
    Object.entries(entries)
      .filter(([, { status, metadata }]) => status === 'downloaded' && metadata?._offlineUserId === userId)
      .map(([key, { metadata }]) => {
        // The host keeps the records that this page once handed over.
        const record = metadata as unknown as ServedStation & ServedPlaylist;
        const id = record.id || record._id || key;
        return { ...record, _id: id, id, coverImage: metadata.localCoverImage ?? record.coverImage };
      });
  return userId
    ? [
        ...read(manifests?.stations).map(normalizeStation),
        ...read(manifests?.playlists).map(normalizePlaylist),
      ]
    : [];
}
