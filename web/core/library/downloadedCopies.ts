import type { OfflineType } from '../../../src/bridgeTypes';
import { selectUserId } from '../auth/authSelectors';
import { getOfflineManager, getOfflineManifests, listOwnCopies, type OwnCopy } from '../offline';
import type { ServedPlaylist } from '../playlists/playlistRecords';
import { isDesktopOffline } from '../service/network';
import type { ServedStation } from '../stations/stationRecords';
import { mainStore } from '../store/mainStore';
import { normalizeTrack } from '../tracks/trackRecords';
import type { ServedTrack, Track } from '../tracks/trackTypes';

/** Without a network the desktop build shows and plays what lies on disk. */
export const isOnDiskOnly = () => isDesktopOffline() && getOfflineManager() !== null;

export type DownloadedCopy = { item: ServedPlaylist & ServedStation; tracks: Track[] };

/** What others downloaded on this computer stays theirs. */
const readOwnCopies = async () =>
  listOwnCopies(await getOfflineManifests(), selectUserId(mainStore().getState())).filter(
    ({ entry }) => entry.status === 'downloaded',
  );

function readCopy({ entry }: OwnCopy): DownloadedCopy {
  // The host keeps the records that this page once handed over.
  const { metadata, tracks } = entry as unknown as {
    metadata: DownloadedCopy['item'];
    tracks: ServedTrack[];
  };
  return { item: metadata, tracks: tracks.map(normalizeTrack) };
}

/** The signed-in user's own finished copy. */
export async function findDownloadedCopy(type: OfflineType, id: string): Promise<DownloadedCopy | null> {
  const found = (await readOwnCopies()).find(copy => copy.type === type && copy.id === id);
  return found ? readCopy(found) : null;
}

/** All of the signed-in user's own finished copies, by kind and id. */
export const findDownloadedCopies = async () =>
  (await readOwnCopies()).map(own => ({ type: own.type, id: own.id, copy: readCopy(own) }));
