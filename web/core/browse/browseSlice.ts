import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { type LoadOutcome, settleLoad } from '../runningLoads';
import { resetBrowseCache, setBrowseOwnerUserId } from './browseActions';
import {
  fetchCuratedPlaylists,
  fetchCuratedStations,
  fetchMoods,
  fetchMoreCuratedPlaylists,
  fetchMoreCuratedStations,
  PAGE_SIZE,
} from './browseOperations';
import type { BrowseSection, BrowseState } from './browseTypes';

const initialState: BrowseState = {
  ownerUserId: null,
  section: 'ALL',
  moods: [],
  curatedPlaylists: [],
  curatedPlaylistsTotal: undefined,
  curatedStations: [],
  curatedStationsTotal: undefined,
  loadingMoods: false,
  loadingCuratedPlaylists: false,
  loadingMoreCuratedPlaylists: false,
  loadingCuratedStations: false,
  loadingMoreCuratedStations: false,
  running: { moods: null, curatedPlaylists: null, curatedStations: null },
  results: {},
};

type List = keyof BrowseState['running'];
type LoadingFlag = Extract<keyof BrowseState, `loading${string}`>;

const LOADING_FLAGS = {
  moods: 'loadingMoods',
  curatedPlaylists: 'loadingCuratedPlaylists',
  curatedStations: 'loadingCuratedStations',
} as const satisfies Record<List, LoadingFlag>;

/** A list on screen is renewed without a spinner. */
function begin(state: BrowseState, list: List, requestId: string) {
  state.running[list] = requestId;
  if (!state.ownerUserId && state[list].length === 0) state[LOADING_FLAGS[list]] = true;
}

function end(state: BrowseState, list: List, action: LoadOutcome, flag: LoadingFlag = LOADING_FLAGS[list]) {
  const isAwaited = settleLoad(state.running, list, action, state.results);
  if (isAwaited) state[flag] = false;
  return isAwaited;
}

/** After a page: the total once it is known. A full page overrules one that was too low. */
function countItems(total: number | undefined, held: number, page: readonly unknown[]) {
  if (page.length < PAGE_SIZE) return held;
  return total !== undefined && total > held ? total : undefined;
}

export const browseSlice = createSlice({
  name: 'browse',
  initialState,
  reducers: {
    setSection(state, { payload }: PayloadAction<BrowseSection>) {
      state.section = payload;
    },
  },
  extraReducers: builder =>
    builder
      .addCase(resetBrowseCache, () => initialState)
      .addCase(setBrowseOwnerUserId, (state, { payload }) => {
        state.ownerUserId = payload;
      })
      .addCase(fetchMoods.pending, (state, { meta }) => begin(state, 'moods', meta.requestId))
      .addCase(fetchMoods.rejected, (state, action) => void end(state, 'moods', action))
      .addCase(fetchMoods.fulfilled, (state, action) => {
        if (!end(state, 'moods', action)) return;
        state.moods = action.payload.moods;
        state.ownerUserId = action.payload.ownerUserId ?? state.ownerUserId;
      })

      .addCase(fetchCuratedPlaylists.pending, (state, { meta }) =>
        begin(state, 'curatedPlaylists', meta.requestId),
      )
      .addCase(fetchCuratedPlaylists.rejected, (state, action) => void end(state, 'curatedPlaylists', action))
      .addCase(fetchCuratedPlaylists.fulfilled, (state, action) => {
        if (!end(state, 'curatedPlaylists', action)) return;
        const { playlists, ownerUserId } = action.payload;
        state.curatedPlaylists = playlists;
        state.curatedPlaylistsTotal = countItems(state.curatedPlaylistsTotal, playlists.length, playlists);
        state.ownerUserId = ownerUserId ?? state.ownerUserId;
      })
      .addCase(fetchMoreCuratedPlaylists.pending, (state, { meta }) => {
        state.running.curatedPlaylists = meta.requestId;
        state.loadingMoreCuratedPlaylists = true;
      })
      .addCase(
        fetchMoreCuratedPlaylists.rejected,
        (state, action) => void end(state, 'curatedPlaylists', action, 'loadingMoreCuratedPlaylists'),
      )
      .addCase(fetchMoreCuratedPlaylists.fulfilled, (state, action) => {
        if (!end(state, 'curatedPlaylists', action, 'loadingMoreCuratedPlaylists')) return;
        state.curatedPlaylists.push(...action.payload);
        const held = state.curatedPlaylists.length;
        state.curatedPlaylistsTotal = countItems(state.curatedPlaylistsTotal, held, action.payload);
      })

      .addCase(fetchCuratedStations.pending, (state, { meta }) =>
        begin(state, 'curatedStations', meta.requestId),
      )
      .addCase(fetchCuratedStations.rejected, (state, action) => void end(state, 'curatedStations', action))
      .addCase(fetchCuratedStations.fulfilled, (state, action) => {
        if (!end(state, 'curatedStations', action)) return;
        const { stations, ownerUserId } = action.payload;
        state.curatedStations = stations;
        state.curatedStationsTotal = countItems(state.curatedStationsTotal, stations.length, stations);
        state.ownerUserId = ownerUserId ?? state.ownerUserId;
      })
      .addCase(fetchMoreCuratedStations.pending, (state, { meta }) => {
        state.running.curatedStations = meta.requestId;
        state.loadingMoreCuratedStations = true;
      })
      .addCase(
        fetchMoreCuratedStations.rejected,
        (state, action) => void end(state, 'curatedStations', action, 'loadingMoreCuratedStations'),
      )
      .addCase(fetchMoreCuratedStations.fulfilled, (state, action) => {
        if (!end(state, 'curatedStations', action, 'loadingMoreCuratedStations')) return;
        state.curatedStations.push(...action.payload);
        const held = state.curatedStations.length;
        state.curatedStationsTotal = countItems(state.curatedStationsTotal, held, action.payload);
      }),
});

export const browseActions = {
  ...browseSlice.actions,
  resetBrowseCache,
  setBrowseOwnerUserId,
  fetchMoods,
  fetchCuratedPlaylists,
  fetchCuratedStations,
  fetchMoreCuratedPlaylists,
  fetchMoreCuratedStations,
};
