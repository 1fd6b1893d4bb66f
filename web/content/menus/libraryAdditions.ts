/*
 * Runs the requests behind the menu entries that add something to the library, and reports the
 * outcome in toasts. The copies and the station made from a playlist go through addToLibrary,
 * which shares a pending run by key and turns an error into a toast and undefined. Pre-made items
 * take their own path through takeIntoLibrary and resolve to true or false. Callers therefore get
 * a result to check instead of a rejected request.
 */
import i18next from 'i18next';
import { selectAllMyPlaylists } from '../../core/library/librarySelectors';
import { takeIntoLibrary } from '../../core/library/takeIntoLibrary';
import { logError } from '../../core/log';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { shareRun } from '../../core/requests/shareRun';
import { schedulesApi } from '../../core/schedules/schedulesApi';
import { stationCreationErrorMessage } from '../../core/stations/stationRules';
import { stationsApi } from '../../core/stations/stationsApi';
import type { AppThunk } from '../../core/store/storeTypes';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import type { AuthorizedMediaType } from '../../core/zones/zoneTypes';
import { numberedCopyName } from './numberedCopyName';

/**
 * Looks the text up at each call, so it follows the language in use at that moment.
 */
const t = (key: string) => i18next.t(key, { ns: 'playlist' });

type Addition<T> = {
  /** A second click while a request with the same key is pending adds nothing. */
  key: string;
  /** Key of the toasts: a new toast replaces the previous one with the same key. */
  menu: AuthorizedMediaType;
  add: () => Promise<T>;
  success: string;
  /**
   * A function, unlike success, because the message may depend on the error.
   */
  getFailure: (error: unknown) => string;
};

/** Adds an item to the library, and shows whether that succeeded. Resolves to undefined if it failed. */
const addToLibrary = <T>({ key, menu, add, success, getFailure }: Addition<T>): Promise<T | undefined> =>
  shareRun(key, async () => {
    try {
      // The success toast waits for everything inside add, including any follow-up request.
      const added = await add();
      showSuccessToast(success, menu);
      return added;
    } catch (error) {
      logError('Failed to add to the library:', error);
      showErrorToast(getFailure(error), menu);
      return undefined;
    }
  });

export const copyPlaylist =
  (id: string): AppThunk<Promise<unknown>> =>
  (_, getState) =>
    addToLibrary({
      key: `copy of playlist ${id}`,
      menu: 'playlist',
      async add() {
        // Fetches the playlist again, so the copy does not depend on what the menu had loaded.
        const playlist = await playlistsApi.getPlaylist(id);
        // The ids and metrics belong to the original and must not reach the new playlist. The
        // renamed description overrides any description left in rest.
        const { id: _, _id, metrics: _metrics, servedDescription: description, ...rest } = playlist;
        // Reads the names after the fetch, so playlists added in the meantime count. With "Morning
        // (1)" and "Morning (3)" in the library, a copy of "Morning (1)" becomes "Morning (4)".
        const name = numberedCopyName(playlist.name, selectAllMyPlaylists(getState()));
        return playlistsApi.createPlaylist(name, { ...rest, description });
      },
      success: t('Playlist duplicated'),
      getFailure: () => t('Failed to duplicate playlist'),
    });

export const copyStation =
  (id: string): AppThunk<Promise<unknown>> =>
  (_, getState) =>
    addToLibrary({
      key: `copy of station ${id}`,
      menu: 'station',
      async add() {
        const station = await stationsApi.fetchStation(id);
        const { coverImage, description, bpmRange, genres, targetGroup, languages } = station;
        const { instrumentalOnly, playlist } = station;
        const name = numberedCopyName(station.name, getState().yourLibrary.myStations);
        // Fields are picked one by one, so the ids and the origin of the station are not sent
        // along.
        const settings = { coverImage, description, bpmRange, genres, targetGroup, languages };
        const copy = await stationsApi.createStation({ name, ...settings, addPermissions: true });
        // The service only accepts these two fields for an existing station, so they need a second request. If it
        // fails, the copy stays without them.
        if (instrumentalOnly || playlist)
          await stationsApi.editStation(copy.id, { instrumentalOnly, playlist }).catch((error: unknown) => {
            // This catch covers the second request alone. The copy is still returned, and the
            // success toast appears next to this error, which is shown without the menu's key.
            logError('Failed to complete the copy of a station:', error);
            showErrorToast(i18next.t('failedToUpdateStation', { ns: 'errors' }));
          });
        return copy;
      },
      success: t('Station duplicated'),
      getFailure: () => t('Failed to duplicate station'),
    });

export const copySchedule = (id: string) =>
  addToLibrary({
    key: `copy of schedule ${id}`,
    menu: 'schedule',
    // The service makes the whole copy here, so no name is worked out and no store state is
    // needed. That is why this is a plain function and not a thunk.
    add: () => schedulesApi.duplicateSchedule(id, { addPermissions: true }),
    success: t('Schedule duplicated'),
    getFailure: () => t('Failed to duplicate schedule'),
  });

export const createStationFromPlaylist = ({ id, name }: { id: string; name: string }) =>
  addToLibrary({
    key: `station from playlist ${id}`,
    menu: 'playlist',
    // An empty name is passed on as it is, since the pattern would otherwise yield just "'s
    // station".
    add: () =>
      stationsApi.createStationFromPlaylist(id, {
        name: name && i18next.t("{{name}}'s station", { ns: 'playlist', name }),
      }),
    success: t('Station created'),
    // The rule turns the error into a text key, which is then translated like the others.
    getFailure: error => t(stationCreationErrorMessage(error)),
  });

/** Adds a pre-made item to the library. Resolves to false if that fails. */
const addPremade =
  (kind: 'station' | 'playlist', id: string): AppThunk<Promise<boolean>> =>
  async dispatch => {
    try {
      // Without the await, a rejection would escape the catch and the success toast would come too
      // early.
      await dispatch(takeIntoLibrary(kind, id));
      showSuccessToast(t('Added to Your Library'), kind);
      return true;
    } catch (error) {
      logError('Failed to add to the library:', error);
      return false;
    }
  };

/**
 * The kind also serves as the toast key, so this message replaces an earlier one of the playlist
 * menu.
 */
export const addPremadePlaylist = (id: string) => addPremade('playlist', id);
export const addPremadeStation = (id: string) => addPremade('station', id);
