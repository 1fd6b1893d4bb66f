import type { OfflineType } from '../../../src/bridgeTypes';
import { selectUserId } from '../auth/authSelectors';
import { getOfflineManager, getOfflineManifests, listOwnCopies, type OwnCopy } from '../offline';
import type { ServedPlaylist } from '../playlists/playlistRecords';
import { isDesktopOffline } from '../service/network';
import type { ServedStation } from '../stations/stationRecords';
import { mainStore } from '../store/mainStore';
import { normalizeTrack } from '../tracks/trackRecords';
import type { ServedTrack, Track } from '../tracks/trackTypes';

/** Offline, the desktop app only shows and plays downloaded media. */
export const isOnDiskOnly = () => isDesktopOffline() && getOfflineManager() !== null;

export type DownloadedCopy = { item: ServedPlaylist & ServedStation; tracks: Track[] };

/** Leaves out unfinished downloads, and those of other users of this computer. */
const readOwnCopies = async () =>
  listOwnCopies(await getOfflineManifests(), selectUserId(mainStore().getState())).filter(
    ({ entry }) => entry.status === 'downloaded',
  );

function readCopy({ entry }: OwnCopy): DownloadedCopy {
  // The host stores the records as this page has passed them.
  const { metadata, tracks } = entry as unknown as {
    metadata: DownloadedCopy['item'];
    tracks: ServedTrack[];
  };
  return { item: metadata, tracks: tracks.map(normalizeTrack) };
}

/** A complete download of the signed-in user. */
export async function findDownloadedCopy(type: OfflineType, id: string): Promise<DownloadedCopy | null> {
  const found = (await readOwnCopies()).find(copy => copy.type === type && copy.id === id);
  return found ? readCopy(found) : null;
}

/** All complete downloads of the signed-in user. */
export const findDownloadedCopies = async () =>
  (await readOwnCopies()).map(own => ({ type: own.type, id: own.id, copy: readCopy(own) }));
