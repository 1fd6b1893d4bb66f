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
import { canReach } from '../../core/service/canReach';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import { shuffleItems } from '../../core/shuffleItems';
import type { RootState } from '../../core/store/rootState';
import { findObstacle } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import type { MediaContext } from '../../core/zones/zoneTypes';
import { findKnownPlaylist, selectListening } from './playlistContext';
import { distinctTracks } from '../queue/queuedTracks';
import { spreadTitles } from '../queue/titleSpacing';

/** Tracks that the page holds of this very item. */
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

/** What of these lies on disk. */
export async function filterDownloadedTracks<T extends Track>(state: RootState, tracks: T[]): Promise<T[]> {
  setOfflineManifests(await getOfflineManifests(), { notifyOnMembershipChangeOnly: true });
  const userId = selectUserId(state) ?? '';
  return tracks.filter(({ id }) => isTrackDownloadedForUser(userId, id));
}

/** What of these can be heard now: those on disk; else all, when only the service is out and not their files. */
export async function findPlayableOffline<T extends Track>(state: RootState, tracks: T[]): Promise<T[]> {
  const stored = await filterDownloadedTracks(state, tracks);
  const [next] = tracks;
  if (stored.length > 0 || !next?.file) return stored;
  return (await canReach(next.file, TIMEOUT_MS.ping)) ? tracks : [];
}

type Item = { tracks: Track[]; item?: DownloadedCopy['item'] };

/** What may be heard of an item. A banned track only when it was chosen itself. */
function findWelcome(state: RootState, context: MediaContext, { tracks, item }: Item, chosenId?: string) {
  const playlist =
    context.type === 'playlist'
      ? (findKnownPlaylist(state, context.id) ?? (item && normalizePlaylist(item)))
      : undefined;
  const listening = selectListening(state, context, playlist);
  const welcome = tracks.filter(track => {
    const obstacle = findObstacle(track, listening);
    return obstacle === null || (obstacle === 'ban' && track.id === chosenId);
  });
  return { welcome, isShuffled: playlist?.shuffle === true };
}

/**
 * What can be played of a context without a network: the tracks on screen, else the copy on disk. The page of a
 * station shows but samples of it.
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
  const { welcome, isShuffled } = findWelcome(state, context, copy ?? { tracks }, chosenId);
  return isShuffled ? spreadTitles(shuffleItems(welcome)) : welcome;
}

/** Everything that the user keeps on this computer and may hear. */
export async function findDownloadedTracks(state: RootState): Promise<Track[]> {
  const copies = await findDownloadedCopies();
  return distinctTracks(
    copies.flatMap(({ type, id, copy }) => findWelcome(state, { type, id }, copy).welcome),
  );
}
