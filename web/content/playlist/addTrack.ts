import i18next from 'i18next';
import { logError } from '../../core/log';
import { editPlaylist } from '../../core/playlists/editPlaylist';
import { refreshRecommendations, refreshPlaylistAndTracks } from '../../core/playlists/playlistOperations';
import { describeOutsideTrack } from '../../core/playlists/playlistRecords';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import type { AppThunk } from '../../core/store/storeTypes';
import { showSuccessToast } from '../../core/toasts';
import { isExternalTrack } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';

const translate = (key: string) => i18next.t(key, { ns: 'playlist' });

/** Moves an added track from the search results or recommendations to the playlist, without waiting for a reload. */
const showAdded =
  (playlistId: string, track: Track): AppThunk =>
  dispatch => {
    const { id } = track;
    dispatch(playlistActions.addTrack({ playlistId, track }));
    dispatch(playlistActions.removeTrackFromRecommendations({ id }));
    dispatch(playlistActions.removeTrackFromSearchResults({ id }));
  };

/**
 * Adds a track from search results or recommendations, or requests it if it comes from an external catalogue. Resolves
 * to false if that failed. `show` gets a function that updates the page, and has to call it.
 */
export const addTrack =
  (playlistId: string, track: Track, show: (change: () => void) => void): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const { id, source, isrc } = track;
    try {
      await editPlaylist(playlistId, () =>
        playlistsApi.addTrackBulk(id, source || 'internal', [playlistId], describeOutsideTrack(track), isrc),
      );
    } catch (error) {
      logError('Failed to add a track to a playlist:', error);
      void dispatch(refreshPlaylistAndTracks(playlistId));
      return false;
    }
    showSuccessToast(translate(isExternalTrack(track) ? 'requestQueued' : 'Added to playlist'));
    show(() => dispatch(showAdded(playlistId, track)));
    void dispatch(refreshRecommendations());
    return true;
  };
