import type { OfflineManifests } from '../../../src/bridgeTypes';
import { listOwnCopies } from '../../core/offline';
import { normalizePlaylist, type ServedPlaylist } from '../../core/playlists/playlistRecords';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { normalizeStation, type ServedStation } from '../../core/stations/stationRecords';
import type { Station } from '../../core/stations/stationTypes';

/**
 * Returns the user's finished downloads. Their section in the manifests says whether they are stations or playlists:
 * the `type` in an item's record may be that of a pre-made item.
 */
export const readDownloadedItems = (
  manifests: OfflineManifests | null | undefined,
  userId: string | null,
): (Station | Playlist)[] =>
  listOwnCopies(manifests, userId)
    .filter(({ entry }) => entry.status === 'downloaded')
    .map(({ type, id: key, entry: { metadata } }) => {
      // The host stores records as the page has passed them.
      const record = metadata as unknown as ServedStation & ServedPlaylist;
      const id = record.id || record._id || key;
      const kept = { ...record, _id: id, id, coverImage: metadata.localCoverImage ?? record.coverImage };
      return type === 'station' ? normalizeStation(kept) : normalizePlaylist(kept);
    });
