import {
  type ActionReducerMapBuilder,
  createSlice,
  current,
  isAnyOf,
  type PayloadAction,
} from '@reduxjs/toolkit';
import type { createAppAsyncThunk } from '../createAppAsyncThunk';
import { reuseEqual } from '../reuseEqual';
import { settleLoad } from '../runningLoads';
import type { Station } from '../stations/stationTypes';
import { resetLibraryCache, setLibraryOwnerUserId } from './libraryActions';
import {
  fetchMyPlaylists,
  fetchMySchedules,
  fetchMySharedPlaylists,
  fetchMyStations,
  fetchSyncablePlaylists,
} from './libraryOperations';
import type {
  LibraryFilter,
  LibraryItem,
  LibraryOrderBy,
  OrderDirection,
  ViewMode,
  YourLibraryState,
} from './libraryTypes';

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
  running: {
    myStations: null,
    myPlaylists: null,
    mySharedPlaylists: null,
    mySchedules: null,
    syncablePlaylists: null,
  },
  results: {},
};

type Filter = PayloadAction<{ filter: LibraryFilter }>;
type Search = PayloadAction<{ search: string }>;
type View = PayloadAction<{ view: ViewMode }>;
type OrderBy = PayloadAction<{ orderBy: LibraryOrderBy }>;
type Direction = PayloadAction<{ orderDirection: OrderDirection }>;

type LoadOf<Answer> = ReturnType<typeof createAppAsyncThunk<Answer, void>>;

/** The three lists that screens wait for. One that was shown before stays on screen meanwhile. */
function followList<Answer extends { ownerUserId: string | null }>(
  builder: ActionReducerMapBuilder<YourLibraryState>,
  load: LoadOf<Answer>,
  list: 'myStations' | 'myPlaylists' | 'mySchedules',
  readList: (answer: Answer) => LibraryItem[],
) {
  const flag = `${list}Loading` as const;
  builder
    .addCase(load.pending, (state, { meta }) => {
      state.running[list] = meta.requestId;
      if (!state.ownerUserId && state[list].length === 0) state[flag] = true;
    })
    .addCase(load.fulfilled, (state, action) => {
      if (!settleLoad(state.running, list, action, state.results)) return;
      const items = reuseEqual(current(state[list]), readList(action.payload));
      Object.assign(state, { [list]: items, [flag]: false });
      state.ownerUserId = action.payload.ownerUserId ?? state.ownerUserId;
    })
    .addCase(load.rejected, (state, action) => {
      if (settleLoad(state.running, list, action, state.results)) state[flag] = false;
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
    builder
      .addCase(resetLibraryCache, () => initialState)
      .addCase(setLibraryOwnerUserId, (state, { payload }) => {
        state.ownerUserId = payload;
      })
      .addCase(fetchMySharedPlaylists.pending, ({ running }, { meta }) => {
        running.mySharedPlaylists = meta.requestId;
      })
      .addCase(fetchMySharedPlaylists.fulfilled, (state, action) => {
        if (!settleLoad(state.running, 'mySharedPlaylists', action, state.results)) return;
        state.mySharedPlaylists = reuseEqual(current(state.mySharedPlaylists), action.payload.playlists);
        state.ownerUserId = action.payload.ownerUserId ?? state.ownerUserId;
      })
      .addCase(fetchMySharedPlaylists.rejected, ({ running, results }, action) => {
        settleLoad(running, 'mySharedPlaylists', action, results);
      })
      .addCase(fetchSyncablePlaylists.pending, (state, { meta }) => {
        state.running.syncablePlaylists = meta.requestId;
        state.syncablePlaylistsLoading = true;
      })
      .addMatcher(
        isAnyOf(fetchSyncablePlaylists.fulfilled, fetchSyncablePlaylists.rejected),
        (state, action) => {
          if (!settleLoad(state.running, 'syncablePlaylists', action)) return;
          if (fetchSyncablePlaylists.fulfilled.match(action)) state.syncablePlaylists = action.payload;
          state.syncablePlaylistsLoading = false;
        },
      );
  },
});

export const yourLibraryActions = {
  ...yourLibrarySlice.actions,
  resetLibraryCache,
  setLibraryOwnerUserId,
  fetchMyStations,
  fetchMyPlaylists,
  fetchMySharedPlaylists,
  fetchMySchedules,
  fetchSyncablePlaylists,
};
