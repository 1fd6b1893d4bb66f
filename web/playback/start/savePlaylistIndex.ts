import { fetchBannedSongs, fetchLikeSongs } from '../../core/library/libraryOperations';
import { BANNED_TRACKS_ID, LIKED_TRACKS_ID } from '../../core/library/libraryRules';
import { renewPlaylist } from '../../core/playlists/playlistOperations';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import type { Playlist } from '../../core/playlists/playlistTypes';
import type { AppThunk } from '../../core/store/storeTypes';
import type { PlayRequest } from '../state/playerTypes';
import { startIndexForPlaylist } from './playlistContext';
import { findPressed } from './splitAt';

/** Shows the list as the service has it. */
const renewList =
  (playlistId: string): AppThunk<unknown> =>
  dispatch => {
    if (playlistId === LIKED_TRACKS_ID) return dispatch(fetchLikeSongs({ force: true }));
    if (playlistId === BANNED_TRACKS_ID) return dispatch(fetchBannedSongs({ force: true }));
    return dispatch(renewPlaylist(playlistId));
  };

/**
 * Where the service begins with the playlist: at the pressed track. Others may have changed the list since this page
 * has drawn it, so the answer decides about the place.
 */
export const savePlaylistIndex =
  (playlistId: string, request: PlayRequest): AppThunk<Promise<Playlist>> =>
  async (dispatch, getState) => {
    const { track, index = 0 } = request;
    const save = (place: number) => playlistsApi.updatePlaylist(playlistId, { index: place });
    let place = startIndexForPlaylist(getState(), playlistId, index);
    let playlist = await save(place);
    while (!playlist.shuffle && findPressed(playlist.tracks, request) !== place) {
      place = findPressed(playlist.tracks, request);
      playlist = await save(place);
    }
    dispatch(playlistActions.updatePlaylist({ playlist }));
    if (track && playlist.tracks[index] !== track.id) dispatch(renewList(playlistId));
    return playlist;
  };
