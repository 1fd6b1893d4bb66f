import { playlistsApi } from '../playlists/playlistsApi';
import { shareRun } from '../requests/shareRun';
import { stationsApi } from '../stations/stationsApi';
import type { RootState } from '../store/rootState';
import type { AppThunk } from '../store/storeTypes';
import { fetchMyPlaylists, fetchMyStations } from './libraryOperations';
import { findHeldItem, type HeldItem } from './libraryRules';

type Kind = {
  selectOwn: (state: RootState) => readonly HeldItem[];
  load: () => AppThunk<Promise<readonly HeldItem[]>>;
  add: (premadeId: string) => Promise<HeldItem>;
};

const KINDS: Record<'station' | 'playlist', Kind> = {
  station: {
    selectOwn: ({ yourLibrary }) => yourLibrary.myStations,
    load: () => async dispatch => (await dispatch(fetchMyStations()).unwrap()).stations,
    add: stationsApi.addStationToLibrary,
  },
  playlist: {
    selectOwn: ({ yourLibrary }) => yourLibrary.myPlaylists,
    load: () => async dispatch => (await dispatch(fetchMyPlaylists()).unwrap()).playlists,
    add: playlistsApi.addPlaylistToLibrary,
  },
};

/**
 * Zones play, schedules plan and disks keep what the library holds: gives its copy of a pre-made item. One is made only
 * when the library, as it is now, has none; what can't be read may hold one.
 */
export const takeIntoLibrary =
  (kind: keyof typeof KINDS, premadeId: string): AppThunk<Promise<HeldItem>> =>
  async (dispatch, getState) => {
    const { selectOwn, load, add } = KINDS[kind];
    const held = findHeldItem(selectOwn(getState()), premadeId);
    if (held) return held;
    return shareRun(`copy of ${kind} ${premadeId}`, async () => {
      const copy = findHeldItem(await dispatch(load()), premadeId) ?? (await add(premadeId));
      if (!copy.id) throw new Error('The copy of the pre-made item has no id');
      return copy;
    });
  };
