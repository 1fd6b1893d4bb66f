import type { OfflineEntry, OfflineTrack, OfflineType } from '../../../src/bridgeTypes';
import { selectUserId } from '../auth/authSelectors';
import {
  dispatchOfflineManifestsChanged,
  getManifestEntry,
  getOfflineBaseOptions,
  getOfflineManager,
  getOfflineManifests,
  inCopyOrder,
  isEntryOwnedByUser,
} from '../offline';
import { playlistsApi } from '../playlists/playlistsApi';
import { sendAll } from '../requests/settleAll';
import { isOffline } from '../service/network';
import { stationsApi } from '../stations/stationsApi';
import { mainStore } from '../store/mainStore';
import { tracksApi } from '../tracks/tracksApi';
import type { Track } from '../tracks/trackTypes';

// Updates downloads after edits. Only the desktop app loads this file.

const PAGE_SIZE = 200;
const MAX_PAGES = 50;
const MAX_ATTEMPTS = 3;
const PAUSE_MS = 1500;

const pause = () => new Promise(resolve => setTimeout(resolve, PAUSE_MS));

const currentUserId = () => selectUserId(mainStore().getState());

export async function fetchAllPlaylistTracks(playlistId: string): Promise<Track[]> {
  const found = new Map<string, Track>();
  for (let page = 1; page <= MAX_PAGES; page += 1) {
    const { tracks } = await playlistsApi.getPlaylistTracks(playlistId, { page, limit: PAGE_SIZE });
    for (const track of tracks) if (track.id && !found.has(track.id)) found.set(track.id, track);
    if (tracks.length < PAGE_SIZE) break;
  }
  return [...found.values()];
}

/** Updates of the same item run one after another, because each one starts from the result of the last one. */
function updateCopyInOrder(type: OfflineType, id: string, update: (entry: OfflineEntry) => Promise<void>) {
  return inCopyOrder(type, id, async () => {
    if (isOffline()) return;
    const entry = getManifestEntry(await getOfflineManifests(), type, id);
    if (entry?.status === 'downloaded' && isEntryOwnedByUser(entry, currentUserId())) await update(entry);
  });
}

async function announced(change: () => Promise<unknown>): Promise<void> {
  dispatchOfflineManifestsChanged();
  try {
    await change();
  } finally {
    dispatchOfflineManifestsChanged();
  }
}

/** Set if the service doesn't know about the download yet: the host then reports it for this user. */
type Report = { reportAs?: string };

type NewCopy = Report & { item: { id: string }; tracks: object[] };

/** The host only downloads files that it doesn't have yet. */
function downloadAgain(type: OfflineType, entry: OfflineEntry, { item, tracks, reportAs }: NewCopy) {
  const owned = { ...item, _offlineUserId: entry.metadata._offlineUserId ?? currentUserId() };
  const download = async () =>
    getOfflineManager()?.downloadItem(type, owned, tracks, {
      ...getOfflineBaseOptions(),
      ...(reportAs && { userId: reportAs }),
    });
  return announced(async () => {
    // The user may have deleted the download while the data was loaded.
    if (!getManifestEntry(await getOfflineManifests(), type, item.id)) return;
    try {
      await download();
    } catch (error) {
      if (!String(error).includes('already in progress')) throw error;
      await pause();
      await download();
    }
  });
}

const findUrl = (id: string) => tracksApi.getTrackUrl(id).catch(() => '');

/** Requests one URL after another, so that hundreds of them don't delay the music. */
async function withFiles<T extends object>(tracks: readonly T[], findFile: (track: T) => Promise<string>) {
  const playable: (T & { file: string })[] = [];
  for (const track of tracks) playable.push({ ...track, file: await findFile(track) });
  return playable;
}

type CopyUpdate = Report & { expectedTrackId?: string; shouldContainTrack?: boolean };

/**
 * The service may be slow to list an added track, so this retries until all tracks are there. Tracks that are still
 * missing at the last attempt are kept as they were downloaded.
 */
async function fetchSettled(id: string, held: readonly OfflineTrack[], expectedTrackId?: string) {
  for (let attempt = 1; ; attempt += 1) {
    // If the playlist was deleted, this request gets a 404 and ends the update.
    const playlist = await playlistsApi.getPlaylist(id);
    const tracks = await fetchAllPlaylistTracks(id);
    const came = new Set(tracks.map(track => track.id));
    const isWhole = [...playlist.tracks, expectedTrackId].every(each => !each || came.has(each));
    if (came.size > 0 && (isWhole || attempt === MAX_ATTEMPTS)) {
      const known = new Map([...held, ...tracks].map(track => [track.id, track]));
      const order = new Set([...playlist.tracks, ...came]);
      return { playlist, tracks: [...order].flatMap(each => known.get(each) ?? []) };
    }
    if (attempt === MAX_ATTEMPTS) throw new Error(`The tracks of playlist ${id} did not come`);
    await pause();
  }
}

export function redownloadOfflinePlaylist(id: string, copyUpdate: CopyUpdate = {}): Promise<void> {
  return updateCopyInOrder('playlist', id, async entry => {
    const { expectedTrackId, shouldContainTrack, reportAs } = copyUpdate;
    if (expectedTrackId && shouldContainTrack === false) {
      const options = getOfflineBaseOptions();
      return announced(async () =>
        getOfflineManager()?.removeTrackFromItem('playlist', id, expectedTrackId, options),
      );
    }
    const { playlist, tracks } = await fetchSettled(id, entry.tracks, expectedTrackId);
    const playable = await withFiles(tracks, async track => track.file || findUrl(track.id));
    return downloadAgain('playlist', entry, { item: playlist, tracks: playable, reportAs });
  });
}

/** Loads the tracks that failed to download: the host only stores their ids. */
const findMissing = ({ failedTracks }: OfflineEntry) =>
  sendAll(
    failedTracks.flatMap(({ trackId }) => trackId || []),
    id =>
      tracksApi.getTrack(id).then(
        track => ({ ...track, id }),
        () => ({ id, file: '' }),
      ),
  );

/** A station has no fixed tracks: the download keeps its own, with new URLs, and retries those that have failed. */
export function redownloadOfflineStation(id: string, { reportAs }: Report = {}): Promise<void> {
  return updateCopyInOrder('station', id, async entry => {
    const station = await stationsApi.fetchStation(id);
    const tracks = await withFiles(entry.tracks, async ({ id, file }) => (await findUrl(id)) || file);
    const missing = await findMissing(entry);
    return downloadAgain('station', entry, { item: station, tracks: [...tracks, ...missing], reportAs });
  });
}

export const redownloadCopy = { playlist: redownloadOfflinePlaylist, station: redownloadOfflineStation };

/** For an item that was deleted at the service. Also ends a running download. */
export async function deleteOfflineCopy(type: OfflineType, id: string): Promise<void> {
  const manager = getOfflineManager();
  const entry = getManifestEntry(await getOfflineManifests(), type, id);
  if (!manager || (entry && !isEntryOwnedByUser(entry, currentUserId()))) return;
  if (!(await manager.checkDownloaded(type, id))) return;
  await manager.deleteItem(type, id, getOfflineBaseOptions());
  dispatchOfflineManifestsChanged();
}
