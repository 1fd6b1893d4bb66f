import { playlistsApi } from '../playlists/playlistsApi';
import { currentSession } from '../service/session';
import { stationsApi } from '../stations/stationsApi';
import type { RootState } from '../store/rootState';
import type { AppThunk } from '../store/storeTypes';
import { fetchMyPlaylists, fetchMyStations } from './libraryOperations';
import { findHeldItem, type HeldItem } from './libraryRules';

type Kind = {
  selectOwn: (state: RootState) => readonly HeldItem[];
  add: (premadeId: string) => Promise<{ id: string }>;
  reload: () => AppThunk<Promise<unknown>>;
};

const KINDS: Record<'station' | 'playlist', Kind> = {
  station: {
    selectOwn: ({ yourLibrary }) => yourLibrary.myStations,
    add: stationsApi.addStationToLibrary,
    reload: fetchMyStations,
  },
  playlist: {
    selectOwn: ({ yourLibrary }) => yourLibrary.myPlaylists,
    add: playlistsApi.addPlaylistToLibrary,
    reload: fetchMyPlaylists,
  },
};

type Copy = {
  id: string;
  /** Ends once the library shows it. */
  arrival?: Promise<unknown>;
};

const copiesOnTheWay = new Map<string, Promise<Copy>>();

/**
 * Zones play, schedules plan and disks keep what the library holds: gives its copy of a pre-made item, which is made
 * when there is none. Whoever asks before the library shows it gets the same one.
 */
export const takeIntoLibrary =
  (kind: keyof typeof KINDS, premadeId: string): AppThunk<Promise<Copy>> =>
  async (dispatch, getState) => {
    const { selectOwn, add, reload } = KINDS[kind];
    const held = findHeldItem(selectOwn(getState()), premadeId);
    if (held) return { id: held.id };
    const make = async () => {
      const { id } = await add(premadeId);
      if (!id) throw new Error('The copy of the pre-made item has no id');
      return { id, arrival: dispatch(reload()) };
    };
    const key = `${currentSession()} ${premadeId}`;
    const copy = copiesOnTheWay.get(key) ?? make();
    copiesOnTheWay.set(key, copy);
    const forget = () => copiesOnTheWay.delete(key);
    copy.then(({ arrival }) => arrival).then(forget, forget);
    return copy;
  };
