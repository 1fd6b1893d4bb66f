import { selectUserId } from '../../core/auth/authSelectors';
import { findDownloadedCopy } from '../../core/library/downloadedCopies';
import { selectIsTrackBanned } from '../../core/library/librarySelectors';
import { logError } from '../../core/log';
import { getOfflineManifests, isTrackDownloadedForUser, setOfflineManifests } from '../../core/offline';
import type { RootState } from '../../core/rootState';
import { shuffleItems } from '../../core/shuffleItems';
import type { Track } from '../../core/tracks/trackTypes';
import type { MediaContext } from '../../core/zones/zoneTypes';
import { findKnownPlaylist } from './playlistContext';
import { withoutExplicit } from '../queue/queuedTracks';
import { orderByTitleSpacing } from '../queue/titleSpacing';

type PlayOptions = { shuffle?: boolean | null; skipExplicit?: boolean | null };

export function arrangeOfflinePlaylistTracks(
  state: RootState,
  playlistId: string,
  tracks: Track[],
  fallback: PlayOptions = {},
): Track[] {
  const known = findKnownPlaylist(state, playlistId);
  const playable = withoutExplicit(tracks, known?.skipExplicit ?? fallback.skipExplicit ?? false);
  const isShuffled = known?.shuffle ?? fallback.shuffle ?? false;
  return isShuffled ? orderByTitleSpacing(shuffleItems(playable), [], 5, true).ordered : playable;
}

/** Tracks that the page of this very item shows. */
export function findLoadedTracks({ playlist, station }: RootState, { type, id }: MediaContext): Track[] {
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
  const tracks = (copy?.tracks ?? loaded).filter(
    track => track.id === chosenId || !selectIsTrackBanned(state, track.id),
  );
  return type === 'playlist' ? arrangeOfflinePlaylistTracks(state, id, tracks, copy?.item) : tracks;
}
