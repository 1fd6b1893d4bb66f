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

/** Tracks that are asked of the service at a time. */
export const QUEUE_BATCH_SIZE = 20;

/** The copy that the page holds of a playlist, liked and banned tracks included: the open one, else the library's. */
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

/** Where the tracks of a context come from: those of a schedule from what its present slot names. */
export const findSource = (state: RootState, context: Context): Context =>
  context?.type === 'schedule' ? findPlannedMedia(state, context.id) : context;

export function findPlaylistOf(state: RootState, context: Context) {
  const source = findSource(state, context);
  return source?.type === 'playlist' ? findKnownPlaylist(state, source.id) : undefined;
}

/** Who listens to the context, and what may not reach them. */
export function selectListening(
  state: RootState,
  context: Context,
  playlist = findPlaylistOf(state, context),
): Listening {
  return {
    user: state.auth.user,
    skipExplicit: playlist?.skipExplicit,
    // Whoever plays the banned tracks themselves wants to hear them.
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

/** Where a playlist goes on after the last of these tracks that it holds. */
export function nextPlaylistIndexAfter(playlistTrackIds: readonly string[], ids: readonly string[]) {
  const last = ids.findLast(id => playlistTrackIds.includes(id));
  return last === undefined ? undefined : (playlistTrackIds.indexOf(last) + 1) % playlistTrackIds.length;
}
