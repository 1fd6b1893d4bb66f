import i18next from 'i18next';
import { logError } from '../../core/log';
import { editPlaylist } from '../../core/playlists/editPlaylist';
import { renewPlaylist } from '../../core/playlists/playlistOperations';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { playlistActions } from '../../core/playlists/playlistSlice';
import { settleAll } from '../../core/requests/settleAll';
import type { AppThunk } from '../../core/store/storeTypes';
import { showErrorToast, showInfoToast, showSuccessToast } from '../../core/toasts';
import type { Track } from '../../core/tracks/trackTypes';
import { findActiveImportJob } from '../import/importJobs';
import { arrangeTracks, completeOrder } from './playlistRows';

const translate = (key: string) => i18next.t(key, { ns: 'playlist' });

/** The player goes on by the record's own list of ids. */
const noteOrder =
  (id: string): AppThunk =>
  (dispatch, getState) => {
    const { playlist, tracks } = getState().playlist;
    if (playlist?.type !== 'PLAYLIST' || playlist.id !== id) return;
    const order = completeOrder(tracks, playlist.tracks);
    dispatch(playlistActions.updatePlaylist({ playlist: { ...playlist, tracks: order } }));
  };

/** Moves a track of the open playlist. A refusal puts it back, and shows what others have changed meanwhile. */
export const moveTrack =
  (id: string, from: number, to: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const before = getState().playlist.tracks;
    const moved = before[from];
    // Behind the last track stand those that wait for a licence.
    const place = Math.min(to, before.length - 1);
    if (!moved || place === from) return;
    dispatch(playlistActions.reorderTracks({ from, to: place }));
    const after = getState().playlist.tracks;
    try {
      await editPlaylist(id, () => playlistsApi.reorderPlaylistTrack(id, moved.id, place));
      dispatch(noteOrder(id));
    } catch (error) {
      logError('Failed to move a track of a playlist:', error);
      if (getState().playlist.tracks === after) dispatch(playlistActions.setTracks({ tracks: before }));
      void dispatch(renewPlaylist(id));
      showErrorToast(translate('Failed to save track order'));
    }
  };

/**
 * Lays the order over the list that the service has now. It takes the list only as a whole, and others may change it
 * while ours is under way: a look at it goes out beside ours, and what they had added or removed by then is added or
 * removed again. Gives nothing while an import runs, whose tracks come too fast for that.
 */
async function writeOrder(id: string, sorted: readonly Track[]): Promise<string[] | null> {
  const [{ tracks: held }, imports] = await Promise.all([
    playlistsApi.getPlaylist(id),
    playlistsApi.getPlaylistImports(id),
  ]);
  if (findActiveImportJob(imports)) return null;
  const kept = new Set(held);
  const order = completeOrder(
    sorted.filter(track => kept.has(track.id)),
    held,
  );
  const [{ tracks: replaced }] = await Promise.all([
    playlistsApi.getPlaylist(id),
    playlistsApi.updatePlaylist(id, { tracks: order }),
  ]);
  const wanted = new Set(replaced);
  const added = replaced.filter(trackId => !kept.has(trackId));
  const removed = order.filter(trackId => !wanted.has(trackId));
  if (added.length > 0)
    await playlistsApi.addTracksBulk(
      id,
      added.map(sourceId => ({ sourceId, source: 'internal' })),
    );
  await settleAll(removed, trackId => playlistsApi.removeTrackFromPlaylist(id, trackId));
  return order;
}

/** Makes a sorted order the playlist's own; says whether the service agreed. */
export const saveOrder =
  (id: string, sorted: Track[]): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    try {
      const order = await editPlaylist(id, () => writeOrder(id, sorted));
      if (!order) {
        showInfoToast(translate('orderWaitsForImport'));
        return false;
      }
      const { playlist, tracks } = getState().playlist;
      if (playlist?.id === id) dispatch(playlistActions.setTracks({ tracks: arrangeTracks(tracks, order) }));
      dispatch(noteOrder(id));
      showSuccessToast(translate('Sort order saved successfully'));
      return true;
    } catch (error) {
      logError('Failed to save the order of a playlist:', error);
      return false;
    } finally {
      void dispatch(renewPlaylist(id));
    }
  };
