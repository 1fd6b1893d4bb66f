import { selectUserId } from '../../core/auth/authSelectors';
import { findDownloadedCopy } from '../../core/library/downloadedCopies';
import { BANNED_TRACKS_ID, LIKED_TRACKS_ID } from '../../core/library/libraryRules';
import { logError } from '../../core/log';
import { getOfflineManifests, isTrackDownloadedForUser, setOfflineManifests } from '../../core/offline';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import type { RootState } from '../../core/rootState';
import { shuffleItems } from '../../core/shuffleItems';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import { findObstacle } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import type { MediaContext } from '../../core/zones/zoneTypes';
import { findKnownPlaylist, selectListening } from './playlistContext';
import { orderByTitleSpacing } from '../queue/titleSpacing';

/** Tracks that the page holds of this very item. */
export function findLoadedTracks(
  { playlist, station, likedSongs, bannedSongs }: RootState,
  { type, id }: MediaContext,
): Track[] {
  if (id === LIKED_TRACKS_ID) return likedSongs.items.map(normalizeTrack);
  if (id === BANNED_TRACKS_ID) return bannedSongs.items.map(normalizeTrack);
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
export async function findStoredTracks<T extends Track>(state: RootState, tracks: T[]): Promise<T[]> {
  setOfflineManifests(await getOfflineManifests(), { notifyOnMembershipChangeOnly: true });
  const userId = selectUserId(state) ?? '';
  return tracks.filter(({ id }) => isTrackDownloadedForUser(userId, id));
}

/**
 * What can be played of a context without a network: the tracks on screen, else the copy on disk. A banned one
 * only when it was chosen itself.
 */
export async function contextTracksOffline(
  state: RootState,
  context: MediaContext,
  chosenId?: string,
): Promise<Track[]> {
  const { type, id } = context;
  if (type !== 'playlist' && type !== 'station') return [];
  const loaded = findLoadedTracks(state, context);
  const copy = loaded.length > 0 ? null : await readCopy(type, id);
  const playlist =
    type === 'playlist' ? (findKnownPlaylist(state, id) ?? (copy && normalizePlaylist(copy.item))) : null;
  const listening = selectListening(state, context, playlist ?? undefined);
  const tracks = (copy?.tracks ?? loaded).filter(track => {
    const obstacle = findObstacle(track, listening);
    return obstacle === null || (obstacle === 'ban' && track.id === chosenId);
  });
  return playlist?.shuffle ? orderByTitleSpacing(shuffleItems(tracks), [], 5, true).ordered : tracks;
}
