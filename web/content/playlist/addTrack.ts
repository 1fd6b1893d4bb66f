import i18next from 'i18next';
import { fetchMyPlaylists } from '../../core/library/libraryOperations';
import { logError } from '../../core/log';
import { editPlaylist } from '../../core/playlists/editPlaylist';
import { refresh, renewPlaylist } from '../../core/playlists/playlistOperations';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import { isExternalTrack } from '../../core/search/searchRules';
import type { AppThunk } from '../../core/storeTypes';
import { showSuccessToast } from '../../core/toasts';
import type { Track } from '../../core/tracks/trackTypes';
import { describeOutsideTrack } from '../../playback/queue/trackMenuOperations';

const translate = (key: string) => i18next.t(key, { ns: 'playlist' });

/** Adds a track that was found or recommended; one of an outside catalogue is asked for. False after a refusal. */
export const addTrack =
  (playlistId: string, track: Track): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const { id, source, isrc } = track;
    try {
      await editPlaylist(playlistId, () =>
        playlistsApi.addTrackBulk(id, source || 'internal', [playlistId], describeOutsideTrack(track), isrc),
      );
    } catch (error) {
      logError('Failed to add a track to a playlist:', error);
      void dispatch(renewPlaylist(playlistId));
      return false;
    }
    if (isExternalTrack(track)) {
      showSuccessToast(translate('requestQueued'));
    } else {
      showSuccessToast(translate('Added to playlist'));
      dispatch(playlistActions.addTrack({ playlistId, track }));
    }
    void dispatch(refresh(playlistId));
    void dispatch(fetchMyPlaylists());
    dispatch(playlistActions.removeTrackFromRecommendations({ id }));
    dispatch(playlistActions.removeTrackFromSearchResults({ id }));
    return true;
  };
