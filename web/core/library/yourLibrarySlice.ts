import { type ActionReducerMapBuilder, createSlice, current, type PayloadAction } from '@reduxjs/toolkit';
import type { OrderDirection, ViewMode } from '../listTypes';
import { playlistActions } from '../playlists/playlistSlice';
import type { Station } from '../stations/stationTypes';
import { followLoad, isListShown, type LoadOperation } from '../store/followLoad';
import { reuseEqual } from '../store/reuseEqual';
import {
  fetchMyPlaylists,
  fetchMySchedules,
  fetchMySharedPlaylists,
  fetchMyStations,
  fetchSyncablePlaylists,
} from './libraryOperations';
import type { LibraryFilter, LibraryItem, LibraryOrderBy, YourLibraryState } from './libraryTypes';

const initialPage = {
  pageFilter: 'ALL',
  pageSearch: '',
  pageView: 'GRID',
  pageOrderBy: 'id',
  pageOrderDirection: 'asc',
} satisfies Partial<YourLibraryState>;

const initialState: YourLibraryState = {
  ownerUserId: null,
  myStations: [],
  myPlaylists: [],
  mySharedPlaylists: [],
  mySchedules: [],
  myStationsLoading: true,
  myPlaylistsLoading: true,
  mySchedulesLoading: true,
  syncablePlaylists: [],
  syncablePlaylistsLoading: false,
  filter: 'ALL',
  search: '',
  view: 'LIST',
  orderBy: 'id',
  orderDirection: 'asc',
  ...initialPage,
  loads: {},
};

type Filter = PayloadAction<{ filter: LibraryFilter }>;
type Search = PayloadAction<{ search: string }>;
type View = PayloadAction<{ view: ViewMode }>;
type OrderBy = PayloadAction<{ orderBy: LibraryOrderBy }>;
type Direction = PayloadAction<{ orderDirection: OrderDirection }>;

/** The three lists that screens wait for. One that was shown before stays on screen meanwhile. */
function followList<Answer extends { ownerUserId: string | null }>(
  builder: ActionReducerMapBuilder<YourLibraryState>,
  load: LoadOperation<Answer, void>,
  list: 'myStations' | 'myPlaylists' | 'mySchedules',
  readList: (answer: Answer) => LibraryItem[],
) {
  followLoad(builder, load, list, {
    flag: `${list}Loading`,
    isShown: isListShown(list),
    answered(state, { payload }) {
      Object.assign(state, { [list]: reuseEqual(current(state[list]), readList(payload)) });
      state.ownerUserId = payload.ownerUserId ?? state.ownerUserId;
    },
  });
}

export const yourLibrarySlice = createSlice({
  name: 'yourLibrary',
  initialState,
  reducers: {
    setFilter(state, { payload }: Filter) {
      state.filter = payload.filter;
    },
    setSearch(state, { payload }: Search) {
      state.search = payload.search;
    },
    setView(state, { payload }: View) {
      state.view = payload.view;
    },
    setOrderBy(state, { payload }: OrderBy) {
      state.orderBy = payload.orderBy;
    },
    setOrderDirection(state, { payload }: Direction) {
      state.orderDirection = payload.orderDirection;
    },
    setPageFilter(state, { payload }: Filter) {
      state.pageFilter = payload.filter;
    },
    setPageSearch(state, { payload }: Search) {
      state.pageSearch = payload.search;
    },
    setPageView(state, { payload }: View) {
      state.pageView = payload.view;
    },
    setPageOrderBy(state, { payload }: OrderBy) {
      state.pageOrderBy = payload.orderBy;
    },
    setPageOrderDirection(state, { payload }: Direction) {
      state.pageOrderDirection = payload.orderDirection;
    },
    resetPageFilters: state => ({ ...state, ...initialPage }),
    /** Shows a new station at once; the next load confirms it. */
    addMyStation(state, { payload }: PayloadAction<Station>) {
      if (!payload.id || state.myStations.some(({ id }) => id === payload.id)) return;
      state.myStations.unshift(payload);
      state.myStationsLoading = false;
    },
  },
  extraReducers(builder) {
    followList(builder, fetchMyStations, 'myStations', ({ stations }) => stations);
    followList(builder, fetchMyPlaylists, 'myPlaylists', ({ playlists }) => playlists);
    followList(builder, fetchMySchedules, 'mySchedules', ({ schedules }) => schedules);
    followLoad(builder, fetchMySharedPlaylists, 'mySharedPlaylists', {
      answered(state, { payload }) {
        state.mySharedPlaylists = reuseEqual(current(state.mySharedPlaylists), payload.playlists);
        state.ownerUserId = payload.ownerUserId ?? state.ownerUserId;
      },
    });
    followLoad(builder, fetchSyncablePlaylists, 'syncablePlaylists', {
      flag: 'syncablePlaylistsLoading',
      answered(state, { payload }) {
        state.syncablePlaylists = payload;
      },
    });
    // The player goes by this copy once the playlist's page is closed.
    builder.addCase(playlistActions.updatePlaylist, (state, { payload: { playlist } }) => {
      if (playlist.type !== 'PLAYLIST') return;
      const held = [...state.myPlaylists, ...state.mySharedPlaylists].find(({ id }) => id === playlist.id);
      if (!held) return;
      const { shuffle, skipExplicit } = playlist;
      const tracks = reuseEqual(current(held.tracks), playlist.tracks);
      Object.assign(held, { tracks, shuffle, skipExplicit });
    });
  },
});

export const yourLibraryActions = {
  ...yourLibrarySlice.actions,
  fetchMyStations,
  fetchMyPlaylists,
  fetchMySharedPlaylists,
  fetchMySchedules,
  fetchSyncablePlaylists,
};
