import { fetchBannedSongs, fetchLikeSongs } from '../../core/library/libraryOperations';
import { BANNED_TRACKS_ID, LIKED_TRACKS_ID } from '../../core/library/libraryRules';
import { logError } from '../../core/log';
import { refreshPlaylistAndTracks } from '../../core/playlists/playlistOperations';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import { inOrder } from '../../core/requests/inOrder';
import { isDesktopOffline } from '../../core/service/network';
import { withTimeout } from '../../core/service/outages';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import type { AppThunk } from '../../core/store/storeTypes';
import type { MediaContext } from '../../core/zones/zoneTypes';
import type { PlayerApi } from '../state/playerOperation';
import type { PlayRequest } from '../state/playerTypes';
import { findKnownPlaylist, nextPlaylistIndexAfter, orderedPlaylistTracks } from './playlistContext';
import { findPressed } from './splitAt';

// The service saves an index for each playlist. Unless the playlist is shuffled, it returns the tracks from that index
// on. Requests that set the index are sent one after another, but don't wait for edits of the playlist.

const inTurn = <T>(id: string, task: () => Promise<T>) =>
  inOrder(`place of playlist ${id}`, () => withTimeout(task(), TIMEOUT_MS.urgent));

const renewList =
  (playlistId: string): AppThunk<unknown> =>
  dispatch => {
    if (playlistId === LIKED_TRACKS_ID) return dispatch(fetchLikeSongs({ force: true }));
    if (playlistId === BANNED_TRACKS_ID) return dispatch(fetchBannedSongs({ force: true }));
    return dispatch(refreshPlaylistAndTracks(playlistId));
  };

/**
 * Saves the index of the clicked track. If the response shows that another computer has moved the track, its new index
 * is saved, too.
 */
export const savePlaylistIndex = (
  id: string,
  request: PlayRequest,
  { getState, dispatch, throwIfAborted }: PlayerApi,
) =>
  inTurn(id, async () => {
    throwIfAborted();
    const { track, index = 0 } = request;
    const save = (place: number) => playlistsApi.updatePlaylist(id, { index: place });
    // The service itself chooses the first track of a shuffled playlist.
    const { shuffle = false } = findKnownPlaylist(getState(), id) ?? {};
    const place = shuffle ? 0 : index;
    const playlist = await save(place);
    const { tracks } = playlist;
    // The service may respond without a list of tracks.
    if (tracks.length === 0) return { ...playlist, shuffle };
    const present = findPressed(tracks, request);
    if (!playlist.shuffle && present !== place) await save(present);
    dispatch(playlistActions.updatePlaylist({ playlist }));
    if (track && tracks[index] !== track.id) dispatch(renewList(id));
    return playlist;
  });

/** Moves the playlist's index behind the last of the tracks in `ids`. */
export const advancePlaylistIndex =
  (source: MediaContext | null | undefined, ids: string[]): AppThunk<Promise<void>> =>
  async (_, getState) => {
    if (!source || isDesktopOffline()) return;
    const index = nextPlaylistIndexAfter(orderedPlaylistTracks(getState(), source) ?? [], ids);
    if (index === undefined) return;
    const save = inTurn(source.id, () => playlistsApi.updatePlaylist(source.id, { index }));
    try {
      await withTimeout(save, TIMEOUT_MS.optional);
    } catch (error) {
      logError('Failed to advance playlist index:', error);
    }
  };
