import { selectUserId } from '../../core/auth/authSelectors';
import {
  findDownloadedCopies,
  findDownloadedCopy,
  type DownloadedCopy,
} from '../../core/library/downloadedCopies';
import { BANNED_TRACKS_ID, LIKED_TRACKS_ID } from '../../core/library/libraryRules';
import { completeTrack } from '../../core/library/trackMarks';
import { logError } from '../../core/log';
import { getOfflineManifests, isTrackDownloadedForUser, setOfflineManifests } from '../../core/offline';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { findStatus } from '../../core/service/canReach';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import { shuffleItems } from '../../core/shuffleItems';
import type { RootState } from '../../core/store/rootState';
import { findObstacle } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import type { MediaContext } from '../../core/zones/zoneTypes';
import { findKnownPlaylist, selectListening } from './playlistContext';
import { distinctTracks } from '../queue/queuedTracks';
import { spreadTitles } from '../queue/titleSpacing';

/** The tracks of this item that the page has already loaded. */
export function findLoadedTracks(
  { playlist, station, likedSongs, bannedSongs }: RootState,
  { type, id }: MediaContext,
): Track[] {
  if (id === LIKED_TRACKS_ID) return likedSongs.items.map(completeTrack);
  if (id === BANNED_TRACKS_ID) return bannedSongs.items.map(completeTrack);
  if (type === 'playlist' && playlist.playlist?.id === id) return playlist.tracks;
  if (type === 'station' && station.station?.id === id) return station.tracks;
  return [];
}

async function readCopy(type: 'playlist' | 'station', id: string) {
  try {
    return await findDownloadedCopy(type, id);
  } catch (error) {
    logError(`Failed to read the downloaded ${type}:`, error);
    return null;
  }
}

export async function filterDownloadedTracks<T extends Track>(state: RootState, tracks: T[]): Promise<T[]> {
  setOfflineManifests(await getOfflineManifests(), { notifyOnMembershipChangeOnly: true });
  const userId = selectUserId(state) ?? '';
  return tracks.filter(({ id }) => isTrackDownloadedForUser(userId, id));
}

/** The downloaded tracks. If there are none: all tracks, provided that their file server works. */
export async function findPlayableOffline<T extends Track>(state: RootState, tracks: T[]): Promise<T[]> {
  const stored = await filterDownloadedTracks(state, tracks);
  const [next] = tracks;
  if (stored.length > 0 || !next?.file) return stored;
  const status = await findStatus(next.file, TIMEOUT_MS.ping, 'no-cors');
  return status !== null && status < 500 ? tracks : [];
}

type Item = { tracks: Track[]; item?: DownloadedCopy['item'] };

/** The tracks of an item that the user may hear. A banned track is only included if the user has chosen it. */
function findAllowed(state: RootState, context: MediaContext, { tracks, item }: Item, chosenId?: string) {
  const playlist =
    context.type === 'playlist'
      ? (findKnownPlaylist(state, context.id) ?? (item && normalizePlaylist(item)))
      : undefined;
  const listening = selectListening(state, context, playlist);
  const allowed = tracks.filter(track => {
    const obstacle = findObstacle(track, listening);
    return obstacle === null || (obstacle === 'ban' && track.id === chosenId);
  });
  return { allowed, isShuffled: playlist?.shuffle === true };
}

/**
 * The tracks of a context that can be played offline: from the open page, otherwise from the downloaded copy. For a
 * station the copy comes first, because its page shows only samples.
 */
export async function contextTracksOffline(
  state: RootState,
  context: MediaContext,
  chosenId?: string,
): Promise<Track[]> {
  const { type, id } = context;
  if (type !== 'playlist' && type !== 'station') return [];
  const tracks = findLoadedTracks(state, context);
  const copy = type === 'station' || tracks.length === 0 ? await readCopy(type, id) : null;
  const { allowed, isShuffled } = findAllowed(state, context, copy ?? { tracks }, chosenId);
  return isShuffled ? spreadTitles(shuffleItems(allowed)) : allowed;
}

/** All downloaded tracks that the user may hear. */
export async function findDownloadedTracks(state: RootState): Promise<Track[]> {
  const copies = await findDownloadedCopies();
  return distinctTracks(
    copies.flatMap(({ type, id, copy }) => findAllowed(state, { type, id }, copy).allowed),
  );
}
