/*
 * Carries out the playlist and like commands for a single track, and reports the result in a
 * toast. Each operation sends its request, waits for it, and shows the toast only on success.
 * Errors are caught here, so a caller can't tell from the promise whether the change was saved.
 */
import i18next from 'i18next';
import { logError } from '../../core/log';
import { editPlaylist } from '../../core/playlists/editPlaylist';
import { refreshTracks } from '../../core/playlists/playlistOperations';
import { describeOutsideTrack } from '../../core/playlists/playlistRecords';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { shareRun } from '../../core/requests/shareRun';
import type { AppThunk } from '../../core/store/storeTypes';
import { showInfoToast, showSuccessToast } from '../../core/toasts';
import type { Track } from '../../core/tracks/trackTypes';
import { applyLikeBanChange } from '../likeBan/likeBanOperations';

// If a request fails, these operations only log the error. Changes that were saved before it stay.

const translate = (key: string) => i18next.t(key, { ns: 'playlist' });

const add = (playlistId: string, track: Track) =>
  editPlaylist(playlistId, () =>
    playlistsApi.addTrackToPlaylist(
      playlistId,
      track.id,
      track.source,
      describeOutsideTrack(track),
      track.isrc,
    ),
  );

/**
 * The text is looked up at each call, so it follows the current language.
 */
const showAdded = () => showSuccessToast(translate('Added to playlist'));

export const addToPlaylist =
  (playlistId: string, track: Track): AppThunk<Promise<void>> =>
  async dispatch => {
    try {
      await add(playlistId, track);
      // Not awaited: the toast appears without waiting for the refreshed tracks.
      void dispatch(refreshTracks(playlistId));
      showAdded();
    } catch (error) {
      logError('Failed to add a track to a playlist:', error);
    }
  };

export const addToNewPlaylist =
  (track: Track): AppThunk<Promise<void>> =>
  () =>
    shareRun(`playlist from track ${track.id}`, async () => {
      // Runs are shared by track id, so a double click makes one playlist, not two.
      try {
        // `||` also replaces an empty title with the default name.
        const { id } = await playlistsApi.createPlaylist(track.title || translate('New playlist'));
        // Needs the id from the step before. If this fails, the new playlist remains without the
        // track.
        await add(id, track);
        showAdded();
      } catch (error) {
        logError('Failed to make a playlist of a track:', error);
      }
    });

export const changeLike =
  (track: Track, change: 'like' | 'unlike'): AppThunk<Promise<void>> =>
  async dispatch => {
    try {
      const hasWholeEffect = await dispatch(applyLikeBanChange(track, change));
      // Only an explicit `false` means a limited effect; `undefined` counts as full success.
      if (hasWholeEffect === false) showInfoToast(translate('Track saved with limited permissions'));
      else
        showSuccessToast(translate(change === 'like' ? 'Saved to Liked Songs' : 'Removed from Liked Songs'));
    } catch (error) {
      logError('Failed to change a like:', error);
    }
  };
