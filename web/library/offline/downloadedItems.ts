import type { OfflineManifests } from '../../../src/bridgeTypes';
import { listOwnCopies } from '../../core/offline';
import { normalizePlaylist, type ServedPlaylist } from '../../core/playlists/playlistRecords';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { normalizeStation, type ServedStation } from '../../core/stations/stationRecords';
import type { Station } from '../../core/stations/stationTypes';

/**
 * The user's finished copies. The section that a copy lies in says what it is: the record was kept as it
 * came, and that of a pre-made station still calls itself one.
 */
export const readDownloadedItems = (
  manifests: OfflineManifests | null | undefined,
  userId: string | null,
): (Station | Playlist)[] =>
  listOwnCopies(manifests, userId)
    .filter(({ entry }) => entry.status === 'downloaded')
    .map(({ type, id: key, entry: { metadata } }) => {
      // The host keeps the records that this page once handed over.
      const record = metadata as unknown as ServedStation & ServedPlaylist;
      const id = record.id || record._id || key;
      const kept = { ...record, _id: id, id, coverImage: metadata.localCoverImage ?? record.coverImage };
      return type === 'station' ? normalizeStation(kept) : normalizePlaylist(kept);
    });
