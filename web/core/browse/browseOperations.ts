import { selectUserId } from '../auth/authSelectors';
import { enumsApi } from '../enums/enumsApi';
import { playlistsApi } from '../playlists/playlistsApi';
import { isDesktopOffline } from '../service/network';
import { stationsApi } from '../stations/stationsApi';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { needsLoad } from '../store/followLoad';
import type { RootState } from '../store/rootState';
import type { BrowseState } from './browseTypes';

/** A shorter page is the last one. */
export const PAGE_SIZE = 40;

type Options = { force?: boolean } | undefined;
type Access = { getState: () => RootState };

const ifDue = (list: keyof BrowseState['loads']) => ({
  condition: (options: Options, { getState }: Access) => needsLoad(getState().browse, list, options?.force),
});

const loadPlaylists = async ({ auth }: RootState, page: number) =>
  isDesktopOffline() || !auth.canHandlePreMadePlaylists
    ? []
    : playlistsApi.fetchPreMadePlaylists({ page, limit: PAGE_SIZE });

const loadStations = async ({ auth }: RootState, page?: number) =>
  isDesktopOffline() || !auth.canHandlePreMadeStations
    ? []
    : stationsApi.fetchPreMadeStations({ page, limit: PAGE_SIZE });

export const fetchMoods = createAppAsyncThunk(
  'browse/fetchMoods',
  async (_: Options, { getState }) => {
    const ownerUserId = selectUserId(getState());
    const moods = await enumsApi.getMoods();
    return { moods: moods.filter(({ name }) => name !== 'Smart Mood'), ownerUserId };
  },
  ifDue('moods'),
);

export const fetchCuratedPlaylists = createAppAsyncThunk(
  'browse/fetchCuratedPlaylists',
  async (_: Options, { getState }) => {
    const ownerUserId = selectUserId(getState());
    return { playlists: await loadPlaylists(getState(), 1), ownerUserId };
  },
  ifDue('curatedPlaylists'),
);

export const fetchCuratedStations = createAppAsyncThunk(
  'browse/fetchCuratedStations',
  async (_: Options, { getState }) => {
    const ownerUserId = selectUserId(getState());
    return { stations: await loadStations(getState()), ownerUserId };
  },
  ifDue('curatedStations'),
);

const nextPage = (held: readonly unknown[]) => Math.ceil(held.length / PAGE_SIZE) + 1;

/** Scrolling triggers several calls: each page must be requested only once. */
const ifMore = (list: 'curatedPlaylists' | 'curatedStations') => ({
  condition: (_: void, { getState }: Access) => {
    const { loads, [list]: held, [`${list}Total` as const]: total } = getState().browse;
    // Offline the result would be empty, and look like the last page.
    return !isDesktopOffline() && !loads[list]?.awaited && held.length !== total;
  },
});

export const fetchMoreCuratedPlaylists = createAppAsyncThunk(
  'browse/fetchMoreCuratedPlaylists',
  (_: void, { getState }) => loadPlaylists(getState(), nextPage(getState().browse.curatedPlaylists)),
  ifMore('curatedPlaylists'),
);

export const fetchMoreCuratedStations = createAppAsyncThunk(
  'browse/fetchMoreCuratedStations',
  (_: void, { getState }) => loadStations(getState(), nextPage(getState().browse.curatedStations)),
  ifMore('curatedStations'),
);
