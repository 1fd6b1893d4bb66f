import { getRecordId } from '../../core/auth/userRules';
import { BANNED_TRACKS_ID, LIKED_TRACKS_ID } from '../../core/library/libraryRules';
import {
  selectAllMyPlaylists,
  selectBannedPlaylist,
  selectLikedPlaylist,
  selectMySharedPlaylists,
} from '../../core/library/librarySelectors';
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import { findPlannedMedia } from '../../core/schedules/plannedMedia';
import type { RootState } from '../../core/store/rootState';
import type { Listening } from '../../core/tracks/trackRules';
import type { MediaContext } from '../../core/zones/zoneTypes';

type Context = MediaContext | null | undefined;

/** Number of tracks in a request. */
export const QUEUE_BATCH_SIZE = 20;

/** Finds a playlist among those that the page has loaded. Liked and banned tracks count as playlists, too. */
export function findKnownPlaylist(
  state: RootState,
  playlistId: string,
): Playlist | PremadePlaylist | undefined {
  if (playlistId === LIKED_TRACKS_ID) return selectLikedPlaylist(state);
  if (playlistId === BANNED_TRACKS_ID) return selectBannedPlaylist(state);
  const open = state.playlist.playlist;
  if (open && getRecordId(open) === playlistId) return open;
  const library = [...selectAllMyPlaylists(state), ...selectMySharedPlaylists(state)];
  return library.find(({ id }) => id === playlistId);
}

/** The station or playlist that a context takes its tracks from: for a schedule, that of the current slot. */
export const findSource = (state: RootState, context: Context): Context =>
  context?.type === 'schedule' ? findPlannedMedia(state, context.id) : context;

export function findPlaylistOf(state: RootState, context: Context) {
  const source = findSource(state, context);
  return source?.type === 'playlist' ? findKnownPlaylist(state, source.id) : undefined;
}

/** The user, and which tracks of the context they may not hear. */
export function selectListening(
  state: RootState,
  context: Context,
  playlist = findPlaylistOf(state, context),
): Listening {
  return {
    user: state.auth.user,
    skipExplicit: playlist?.skipExplicit,
    // Banned tracks can be played as a list of their own.
    banned: context?.id === BANNED_TRACKS_ID ? {} : state.bannedSongs.ids,
  };
}

export const isShuffledPlaylistContext = (state: RootState, context: Context) =>
  findPlaylistOf(state, context)?.shuffle === true;

/** Track ids of the playlist in play order; none when it is shuffled or unknown. */
export function orderedPlaylistTracks(state: RootState, context: Context): string[] | undefined {
  const playlist = findPlaylistOf(state, context);
  if (playlist?.type !== 'PLAYLIST' || playlist.shuffle || playlist.tracks.length === 0) return undefined;
  return playlist.tracks;
}

/** Finds the last of `ids` that belongs to the playlist, and returns the index of the track after it. */
export function nextPlaylistIndexAfter(playlistTrackIds: readonly string[], ids: readonly string[]) {
  const last = ids.findLast(id => playlistTrackIds.includes(id));
  return last === undefined ? undefined : (playlistTrackIds.indexOf(last) + 1) % playlistTrackIds.length;
}
