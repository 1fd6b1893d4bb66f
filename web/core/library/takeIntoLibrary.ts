/*
 * Finds the library's copy of a pre-made station or playlist in the store or in a freshly loaded
 * list, and adds the item only if neither has it.
 */
import { playlistsApi } from '../playlists/playlistsApi';
import { shareRun } from '../requests/shareRun';
import { stationsApi } from '../stations/stationsApi';
import type { AppThunk } from '../store/storeTypes';
import { fetchMyPlaylists, fetchMyStations } from './libraryOperations';
import { findHeldItem, type HeldItem } from './libraryRules';

type Kind = {
  list: 'myStations' | 'myPlaylists';
  load: () => AppThunk<Promise<HeldItem[]>>;
  add: (premadeId: string) => Promise<HeldItem>;
};

const KINDS: Record<'station' | 'playlist', Kind> = {
  station: {
    list: 'myStations',
    load: () => async dispatch => (await dispatch(fetchMyStations()).unwrap()).stations,
    add: stationsApi.addStationToLibrary,
  },
  playlist: {
    list: 'myPlaylists',
    load: () => async dispatch => (await dispatch(fetchMyPlaylists()).unwrap()).playlists,
    add: playlistsApi.addPlaylistToLibrary,
  },
};

/**
 * Returns the library's copy of a pre-made item, which zones, schedules and downloads need. Creates one if there is
 * none, but only after the library was loaded.
 */
export const takeIntoLibrary =
  (kind: keyof typeof KINDS, premadeId: string): AppThunk<Promise<HeldItem>> =>
  async (dispatch, getState) => {
    const { list, load, add } = KINDS[kind];
    const library = getState().yourLibrary;
    return (
      findHeldItem<HeldItem>(library[list], premadeId) ??
      shareRun(`copy of ${kind} ${premadeId}`, async () => {
        // If the list was loaded, the search above has already covered it. If not, a copy may
        // exist that the store doesn't know, and adding at once could create a second one.
        const items = library.hasLoaded[list] ? [] : await dispatch(load());
        const copy = findHeldItem(items, premadeId) ?? (await add(premadeId));
        // Callers refer to the copy by its id, so an answer without one counts as a failure.
        if (!copy.id) throw new Error('The copy of the pre-made item has no id');
        return copy;
      })
    );
  };
