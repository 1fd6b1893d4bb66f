import { createSlice, isAnyOf, type PayloadAction } from '@reduxjs/toolkit';
import { resetHomeCache } from '../home/homeActions';
import { settleLoad } from '../runningLoads';
import {
  businessPage,
  fetchBusinessTracks,
  fetchBusinessTypeAvailability,
  fetchBusinessTypeSubBusinessTypeContent,
  fetchGenreBusinessTypeContent,
  fetchGenreTracks,
  fetchMoodBusinessTypeContent,
  fetchSubBusinessTypeAvailability,
  fetchTracksByBpm,
  genrePage,
  refreshBusinessTracks,
  refreshGenreTracks,
  tempoPage,
} from './genreOperations';
import type { GenreState } from './genreTypes';

const noRows = {
  tracks: [],
  businessTypeStations: [],
  businessTypePlaylists: [],
} satisfies Partial<GenreState>;

const noTypeFilter = {
  filteredBusinessTypeStations: [],
  filteredBusinessTypePlaylists: [],
  selectedBusinessTypeIds: [],
  filteringBusinessTypeIds: [],
} satisfies Partial<GenreState>;

const noSubTypeFilter = {
  filteredSubBusinessTypeStations: [],
  filteredSubBusinessTypePlaylists: [],
  selectedSubBusinessTypeIds: [],
  filteringSubBusinessTypeIds: [],
} satisfies Partial<GenreState>;

const initialState: GenreState = {
  openPage: null,
  view: 'GRID',
  stations: [],
  playlists: [],
  loading: false,
  ...noRows,
  ...noTypeFilter,
  ...noSubTypeFilter,
  businessTypeAvailability: null,
  subBusinessTypeAvailability: null,
  running: {},
};

const without = (ids: string[], id: string) => ids.filter(other => other !== id);

/** Empties the page for the one that is loaded now. */
function open(state: GenreState, page: string, requestId: string) {
  Object.assign(state, noRows, noTypeFilter, { openPage: page, stations: [], playlists: [], loading: true });
  state.running.page = requestId;
}

/** A page that is no longer open is not refreshed. */
function reload(state: GenreState, page: string, requestId: string) {
  if (state.openPage !== page) return;
  state.running.page = requestId;
  state.loading = true;
}

/** The load under way for one chosen type; forgotten when the choice is taken back. */
const typeLoad = (id: string) => `type ${id}`;
const subTypeLoad = (id: string) => `sub-type ${id}`;

export const genreSlice = createSlice({
  name: 'genre',
  initialState,
  reducers: {
    setView(state, { payload }: PayloadAction<{ view: GenreState['view'] }>) {
      state.view = payload.view;
    },
    /** The page was left. */
    clearData(state) {
      Object.assign(state, noRows, noTypeFilter, noSubTypeFilter, {
        openPage: null,
        view: 'GRID',
        loading: false,
      });
      state.running.page = null;
    },
    resetBusinessTypeFilters: state => void Object.assign(state, noTypeFilter),
    resetSubBusinessTypeFilters: state => void Object.assign(state, noSubTypeFilter),
    selectLoadedBusinessType(state, { payload: id }: PayloadAction<string>) {
      state.selectedBusinessTypeIds = [id];
      state.filteringBusinessTypeIds = [];
      state.filteredBusinessTypeStations = state.businessTypeStations.map(row => ({ ...row, id }));
      state.filteredBusinessTypePlaylists = state.businessTypePlaylists.map(row => ({ ...row, id }));
    },
    removeBusinessTypeFilter(state, { payload: id }: PayloadAction<string>) {
      state.selectedBusinessTypeIds = without(state.selectedBusinessTypeIds, id);
      state.filteringBusinessTypeIds = without(state.filteringBusinessTypeIds, id);
      state.filteredBusinessTypeStations = state.filteredBusinessTypeStations.filter(row => row.id !== id);
      state.filteredBusinessTypePlaylists = state.filteredBusinessTypePlaylists.filter(row => row.id !== id);
    },
    removeSubBusinessTypeFilter(state, { payload: key }: PayloadAction<string>) {
      state.selectedSubBusinessTypeIds = without(state.selectedSubBusinessTypeIds, key);
      state.filteringSubBusinessTypeIds = without(state.filteringSubBusinessTypeIds, key);
      state.filteredSubBusinessTypeStations = state.filteredSubBusinessTypeStations.filter(
        row => row.key !== key,
      );
      state.filteredSubBusinessTypePlaylists = state.filteredSubBusinessTypePlaylists.filter(
        row => row.key !== key,
      );
    },
  },
  extraReducers: builder =>
    builder
      .addCase(resetHomeCache, () => initialState)
      .addCase(fetchGenreTracks.pending, (state, { meta }) =>
        open(state, genrePage(meta.arg), meta.requestId),
      )
      .addCase(fetchTracksByBpm.pending, (state, { meta }) =>
        open(state, tempoPage(meta.arg), meta.requestId),
      )
      .addCase(fetchBusinessTracks.pending, (state, { meta }) => {
        open(state, businessPage(meta.arg), meta.requestId);
        Object.assign(state, noSubTypeFilter);
      })
      .addCase(refreshGenreTracks.pending, (state, { meta }) => {
        reload(state, genrePage(meta.arg), meta.requestId);
        if (state.running.page === meta.requestId) Object.assign(state, noTypeFilter);
      })
      .addCase(refreshBusinessTracks.pending, (state, { meta }) =>
        reload(state, businessPage(meta.arg), meta.requestId),
      )
      .addCase(fetchBusinessTypeAvailability.pending, (state, { meta }) => {
        state.running.typeAvailability = meta.requestId;
        state.businessTypeAvailability = null;
      })
      .addCase(fetchBusinessTypeAvailability.fulfilled, (state, action) => {
        if (settleLoad(state.running, 'typeAvailability', action))
          state.businessTypeAvailability = action.payload;
      })
      .addCase(fetchBusinessTypeAvailability.rejected, (state, action) => {
        if (!settleLoad(state.running, 'typeAvailability', action) || action.meta.aborted) return;
        state.businessTypeAvailability = {};
      })
      .addCase(fetchSubBusinessTypeAvailability.pending, (state, { meta }) => {
        state.running.subTypeAvailability = meta.requestId;
        state.subBusinessTypeAvailability = null;
      })
      .addCase(fetchSubBusinessTypeAvailability.fulfilled, (state, action) => {
        if (!settleLoad(state.running, 'subTypeAvailability', action)) return;
        state.subBusinessTypeAvailability = action.payload;
      })
      .addCase(fetchSubBusinessTypeAvailability.rejected, (state, action) => {
        if (!settleLoad(state.running, 'subTypeAvailability', action) || action.meta.aborted) return;
        state.subBusinessTypeAvailability = {};
      })
      .addCase(fetchBusinessTypeSubBusinessTypeContent.pending, (state, { meta }) => {
        const key = meta.arg.subBusinessTypeId;
        state.running[subTypeLoad(key)] = meta.requestId;
        if (!state.selectedSubBusinessTypeIds.includes(key)) state.selectedSubBusinessTypeIds.unshift(key);
        state.filteringSubBusinessTypeIds.push(key);
      })
      .addCase(fetchBusinessTypeSubBusinessTypeContent.fulfilled, (state, action) => {
        const key = action.meta.arg.subBusinessTypeId;
        const isAwaited = settleLoad(state.running, subTypeLoad(key), action);
        if (!isAwaited || !state.filteringSubBusinessTypeIds.includes(key)) return;
        const { stations, playlists } = action.payload;
        state.filteringSubBusinessTypeIds = without(state.filteringSubBusinessTypeIds, key);
        state.filteredSubBusinessTypeStations = [
          ...state.filteredSubBusinessTypeStations.filter(row => row.key !== key),
          ...stations,
        ];
        state.filteredSubBusinessTypePlaylists = [
          ...state.filteredSubBusinessTypePlaylists.filter(row => row.key !== key),
          ...playlists,
        ];
      })
      .addCase(fetchBusinessTypeSubBusinessTypeContent.rejected, (state, action) => {
        const key = action.meta.arg.subBusinessTypeId;
        if (!settleLoad(state.running, subTypeLoad(key), action)) return;
        state.selectedSubBusinessTypeIds = without(state.selectedSubBusinessTypeIds, key);
        state.filteringSubBusinessTypeIds = without(state.filteringSubBusinessTypeIds, key);
      })
      .addMatcher(
        isAnyOf(fetchGenreBusinessTypeContent.pending, fetchMoodBusinessTypeContent.pending),
        (state, { meta }) => {
          const id = meta.arg.businessTypeId;
          state.running[typeLoad(id)] = meta.requestId;
          if (!state.selectedBusinessTypeIds.includes(id)) state.selectedBusinessTypeIds.unshift(id);
          state.filteringBusinessTypeIds.push(id);
        },
      )
      .addMatcher(
        isAnyOf(fetchGenreBusinessTypeContent.fulfilled, fetchMoodBusinessTypeContent.fulfilled),
        (state, action) => {
          const id = action.meta.arg.businessTypeId;
          const isAwaited = settleLoad(state.running, typeLoad(id), action);
          if (!isAwaited || !state.filteringBusinessTypeIds.includes(id)) return;
          const { stations, playlists } = action.payload;
          state.filteringBusinessTypeIds = without(state.filteringBusinessTypeIds, id);
          state.filteredBusinessTypeStations = [
            ...state.filteredBusinessTypeStations.filter(row => row.id !== id),
            ...stations,
          ];
          state.filteredBusinessTypePlaylists = [
            ...state.filteredBusinessTypePlaylists.filter(row => row.id !== id),
            ...playlists,
          ];
        },
      )
      .addMatcher(
        isAnyOf(fetchGenreBusinessTypeContent.rejected, fetchMoodBusinessTypeContent.rejected),
        (state, action) => {
          const id = action.meta.arg.businessTypeId;
          if (!settleLoad(state.running, typeLoad(id), action)) return;
          state.selectedBusinessTypeIds = without(state.selectedBusinessTypeIds, id);
          state.filteringBusinessTypeIds = without(state.filteringBusinessTypeIds, id);
        },
      )
      .addMatcher(
        isAnyOf(
          fetchGenreTracks.fulfilled,
          refreshGenreTracks.fulfilled,
          fetchBusinessTracks.fulfilled,
          refreshBusinessTracks.fulfilled,
          fetchTracksByBpm.fulfilled,
        ),
        (state, action) => {
          if (!settleLoad(state.running, 'page', action)) return;
          Object.assign(state, action.payload, noTypeFilter, noSubTypeFilter, { loading: false });
        },
      )
      .addMatcher(
        isAnyOf(
          fetchGenreTracks.rejected,
          refreshGenreTracks.rejected,
          fetchBusinessTracks.rejected,
          refreshBusinessTracks.rejected,
          fetchTracksByBpm.rejected,
        ),
        (state, action) => {
          if (settleLoad(state.running, 'page', action)) state.loading = false;
        },
      ),
});

export const genreActions = {
  ...genreSlice.actions,
  fetchGenreTracks,
  refreshGenreTracks,
  fetchBusinessTracks,
  refreshBusinessTracks,
  fetchTracksByBpm,
  fetchGenreBusinessTypeContent,
  fetchMoodBusinessTypeContent,
  fetchBusinessTypeSubBusinessTypeContent,
  fetchBusinessTypeAvailability,
  fetchSubBusinessTypeAvailability,
};
