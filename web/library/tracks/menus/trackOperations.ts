/*
 * Carries out the actions of the track menus and tells the user the outcome in toasts. Operations
 * on a selection turn its ids into tracks with `findSelected`, which combines the given items with
 * tracks from the store. Changes to a playlist's tracks run inside `editPlaylist`; the playlist is
 * loaded again after tracks are added or a removal fails. New stations and playlists go through
 * `shareRun` with a key made from the track ids, so choosing an entry twice creates only one.
 */
import i18next from 'i18next';
import { logError } from '../../../core/log';
import { editPlaylist } from '../../../core/playlists/editPlaylist';
import { refreshTracks } from '../../../core/playlists/playlistOperations';
import { describeOutsideTrack } from '../../../core/playlists/playlistRecords';
import { playlistsApi } from '../../../core/playlists/playlistsApi';
import { playlistActions } from '../../../core/playlists/playlistSlice';
import type { PlaylistTrackEntry } from '../../../core/playlists/playlistTypes';
import { shareRun } from '../../../core/requests/shareRun';
import { settleAll } from '../../../core/requests/settleAll';
import { currentSession } from '../../../core/service/session';
import { stationCreationErrorMessage } from '../../../core/stations/stationRules';
import { stationsApi } from '../../../core/stations/stationsApi';
import { tracksLeftPlaylist } from '../../../core/store/serviceEvents';
import type { AppThunk } from '../../../core/store/storeTypes';
import { showErrorToast, showInfoToast, showSuccessToast } from '../../../core/toasts';
import { isExternalTrack } from '../../../core/tracks/trackRules';
import type { Track } from '../../../core/tracks/trackTypes';
import {
  applyChangeOfOneList,
  applyLikeBanChangeToMany,
  type LikeBanChange,
} from '../../../playback/likeBan/likeBanOperations';
import { putIntoQueue } from '../../../playback/queue/changeQueue';
import type { SelectionMenuProps } from './trackMenuTypes';

// The actions of the track menus. Unless a comment says otherwise, errors are only logged, and earlier steps aren't
// undone.

const translate = (key: string, values?: Record<string, string>) =>
  i18next.t(key, { ns: 'playlist', ...values });

const SAVED_TEXTS: Record<LikeBanChange, string> = {
  like: 'Saved to Liked Songs',
  unlike: 'Removed from Liked Songs',
  ban: 'Saved to Banned Songs',
  unban: 'Removed from Banned Songs',
};

/** Changes only one list: a liked track stays liked when it is banned. Shows the change after the response. */
export const changeMark =
  (track: Track, change: LikeBanChange): AppThunk<Promise<void>> =>
  async dispatch => {
    try {
      const hasWholeEffect = await dispatch(applyChangeOfOneList(track, change));
      // Only an exact `false` means that the change had a limited effect; a result of undefined
      // still shows the normal text.
      if (hasWholeEffect === false) showInfoToast(translate('Track saved with limited permissions'));
      else showSuccessToast(translate(SAVED_TEXTS[change]));
    } catch (error) {
      logError('Failed to change the mark of a track:', error);
    }
  };

export const changeMarks =
  (selection: SelectionMenuProps, change: LikeBanChange): AppThunk<Promise<void>> =>
  async dispatch => {
    const { selectedTrackIds: ids } = selection;
    // `findSelected` falls back to the track of the menu, but here an empty selection must change
    // nothing and show no success.
    if (ids.length === 0) return;
    // Ids that no loaded list contains are still changed, as a bare `{ id }`. This differs from
    // adding to a playlist, where such ids are dropped.
    const known = new Map(dispatch(findSelected(selection)).map(track => [track.id, track]));
    try {
      await dispatch(
        applyLikeBanChangeToMany(
          ids.map(id => known.get(id) ?? { id }),
          change,
        ),
      );
      showSuccessToast(translate(SAVED_TEXTS[change]));
    } catch (error) {
      logError('Failed to change the marks of tracks:', error);
    }
  };

/** Resolves to the id of the new station. Errors are shown to the user. */
export const createStationFromTrack = ({ id, title }: Track): Promise<string | undefined> =>
  shareRun(`station from track ${id}`, async () => {
    // A track titled "Song a" gives "Song a's station"; without a title, the request carries no
    // name.
    const name = title ? translate("{{name}}'s station", { name: title }) : undefined;
    try {
      const station = await stationsApi.createStationFromTrack(id, { name, addPermissions: true });
      showSuccessToast(translate('Station created'));
      return station.id;
    } catch (error) {
      showErrorToast(translate(stationCreationErrorMessage(error)));
      return undefined;
    }
  });

/** If some of the tracks can't be removed, shows an error and resolves to false. */
export const removeFromPlaylist =
  (
    playlistId: string,
    trackIds: readonly string[],
    successText = 'Removed from playlist',
  ): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    // Remembered so that the result can be ignored if the session changes during the requests. In
    // that case nothing is dispatched or shown, although the tracks may have been removed.
    const session = currentSession();
    // A repeated id would be requested twice: a, a, b becomes a, b. The order of `ids` must not
    // change afterwards, because outcomes are matched to it by position.
    const ids = [...new Set(trackIds)];
    const outcomes = await editPlaylist(playlistId, () =>
      settleAll(ids, id => playlistsApi.removeTrackFromPlaylist(playlistId, id)),
    );
    if (currentSession() !== session) return false;

    // If a succeeds and b is refused, this is just a.
    const removed = ids.filter((_, at) => outcomes[at]?.status === 'fulfilled');
    // The user may have opened another playlist meanwhile.
    if (getState().playlist.playlist?.id === playlistId) {
      for (const id of removed) dispatch(playlistActions.removeTrack({ id }));
    }
    // Unlike the step above, this is also dispatched when another playlist is open, so the rest of
    // the store learns of the removal either way.
    if (removed.length > 0) dispatch(tracksLeftPlaylist({ playlistId, trackIds: removed }));

    // One refusal is enough for the error, and only the first is logged, however many tracks
    // failed.
    const refusal = outcomes.find(outcome => outcome.status === 'rejected');
    if (!refusal) {
      showSuccessToast(translate(successText));
      return true;
    }
    logError('Failed to remove tracks from a playlist:', refusal.reason);
    showErrorToast(translate('Failed to remove from playlist'));
    // Not awaited: the caller gets its `false` without waiting for the reload.
    void dispatch(refreshTracks(playlistId));
    return false;
  };

/** Returns the selected tracks that the page has loaded. If nothing is selected, returns the track of the menu. */
const findSelected =
  ({ selectedTrackIds, items = [], track }: SelectionMenuProps): AppThunk<Track[]> =>
  (_, getState) => {
    if (selectedTrackIds.length === 0) return [track];
    const { playlist, station } = getState();
    // A map keeps the last entry for a repeated id. Reversing the list therefore makes the first
    // source win: `items`, then the track of the menu, the open playlist and the station.
    const known = new Map(
      [...items, track, ...playlist.tracks, ...station.tracks].toReversed().map(each => [each.id, each]),
    );
    // The result follows the order of the selection, not that of the page. Unknown ids become
    // empty arrays, which `flatMap` removes: x, gone, b gives x and b.
    return selectedTrackIds.flatMap(id => known.get(id) ?? []);
  };

const toEntry = (track: Track): PlaylistTrackEntry => ({
  sourceId: track.id,
  source: track.source || 'internal',
  meta: describeOutsideTrack(track),
});

/**
 * Takes a function instead of an id so that a new playlist is only created once there are tracks
 * for it, and so that a failed creation is caught here too.
 */
const addTracks =
  (tracks: Track[], findPlaylist: () => Promise<string>): AppThunk<Promise<void>> =>
  async dispatch => {
    if (tracks.length === 0) return;
    try {
      const playlistId = await findPlaylist();
      await editPlaylist(playlistId, () => playlistsApi.addTracksBulk(playlistId, tracks.map(toEntry)));
      // Starts only after the tracks were added, so that the loaded list contains them, and isn't
      // awaited, so that the toast doesn't wait for it.
      void dispatch(refreshTracks(playlistId));
      showSuccessToast(translate('Added to playlist'));
    } catch (error) {
      logError('Failed to add tracks to a playlist:', error);
    }
  };

export const addSelectedToPlaylist =
  (selection: SelectionMenuProps, playlistId: string): AppThunk<Promise<void>> =>
  dispatch =>
    dispatch(addTracks(dispatch(findSelected(selection)), async () => playlistId));

export const addSelectedToNewPlaylist =
  (selection: SelectionMenuProps): AppThunk<Promise<void>> =>
  dispatch => {
    // Looked up once, before the request, so that the name, the key and the added tracks all come
    // from the same list even if the page changes meanwhile.
    const tracks = dispatch(findSelected(selection));
    const create = async () => {
      const name = tracks[0]?.title || translate('New playlist');
      return (await playlistsApi.createPlaylist(name)).id;
    };
    // For a and b the key ends in "a,b". The same tracks in another order give another key and so
    // another playlist.
    return shareRun(`playlist from tracks ${tracks.map(({ id }) => id).join()}`, () =>
      dispatch(addTracks(tracks, create)),
    );
  };

export const queueSelected =
  (selection: SelectionMenuProps): AppThunk =>
  dispatch => {
    // The menu passes the whole selection, so external tracks have to be dropped here.
    const tracks = dispatch(findSelected(selection)).filter(track => !isExternalTrack(track));
    // The toast depends on the result of `putIntoQueue`, so a queue that wasn't changed isn't
    // reported as a success.
    if (dispatch(putIntoQueue(tracks))) showSuccessToast(translate('Added to queue'));
  };
