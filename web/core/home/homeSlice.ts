import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { type LoadOutcome, settleLoad } from '../runningLoads';
import { resetHomeCache, setHomeOwnerUserId } from './homeActions';
import { fetchPlaylistsMadeForYou, fetchRecentlyPlayed, fetchStationsMadeForYou } from './homeOperations';
import type { HomeSection, HomeState } from './homeTypes';
import { dismissalKey } from './recentlyPlayed';

const initialState: HomeState = {
  ownerUserId: null,
  stationsForYou: [],
  playlistsForYou: [],
  recentlyPlayed: [],
  dismissedRecentlyPlayed: [],
  section: 'ALL',
  loadingStationsForYou: false,
  loadingPlaylistsForYou: false,
  loadingRecentlyPlayed: false,
  running: { stationsForYou: null, playlistsForYou: null, recentlyPlayed: null },
  results: {},
};

type List = keyof HomeState['running'];

const LOADING_FLAGS = {
  stationsForYou: 'loadingStationsForYou',
  playlistsForYou: 'loadingPlaylistsForYou',
  recentlyPlayed: 'loadingRecentlyPlayed',
} as const satisfies Record<List, keyof HomeState>;

/** A list on screen is renewed without a spinner. */
function begin(state: HomeState, list: List, requestId: string) {
  state.running[list] = requestId;
  if (!state.ownerUserId && state[list].length === 0) state[LOADING_FLAGS[list]] = true;
}

function end(state: HomeState, list: List, action: LoadOutcome) {
  const isAwaited = settleLoad(state.running, list, action, state.results);
  if (isAwaited) state[LOADING_FLAGS[list]] = false;
  return isAwaited;
}

type Dismissed = { type: string; id: string };

export const homeSlice = createSlice({
  name: 'home',
  initialState,
  reducers: {
    setSection(state, { payload }: PayloadAction<HomeSection>) {
      state.section = payload;
    },
    removeRecentlyPlayed(state, { payload }: PayloadAction<Dismissed>) {
      dismiss(state, [payload]);
    },
    /** Without items: everything that was played. */
    clearRecentlyPlayed(state, { payload }: PayloadAction<Dismissed[] | undefined>) {
      dismiss(
        state,
        payload?.length ? payload : state.recentlyPlayed.map(({ type, media }) => ({ type, id: media })),
      );
    },
  },
  extraReducers: builder =>
    builder
      .addCase(resetHomeCache, () => initialState)
      .addCase(setHomeOwnerUserId, (state, { payload }) => {
        state.ownerUserId = payload;
      })
      .addCase(fetchStationsMadeForYou.pending, (state, { meta }) =>
        begin(state, 'stationsForYou', meta.requestId),
      )
      .addCase(fetchStationsMadeForYou.rejected, (state, action) => void end(state, 'stationsForYou', action))
      .addCase(fetchStationsMadeForYou.fulfilled, (state, action) => {
        if (!end(state, 'stationsForYou', action)) return;
        state.stationsForYou = action.payload.stations;
        state.ownerUserId = action.payload.ownerUserId ?? state.ownerUserId;
      })
      .addCase(fetchPlaylistsMadeForYou.pending, (state, { meta }) =>
        begin(state, 'playlistsForYou', meta.requestId),
      )
      .addCase(
        fetchPlaylistsMadeForYou.rejected,
        (state, action) => void end(state, 'playlistsForYou', action),
      )
      .addCase(fetchPlaylistsMadeForYou.fulfilled, (state, action) => {
        if (!end(state, 'playlistsForYou', action)) return;
        state.playlistsForYou = action.payload.playlists;
        state.ownerUserId = action.payload.ownerUserId ?? state.ownerUserId;
      })
      .addCase(fetchRecentlyPlayed.pending, (state, { meta }) =>
        begin(state, 'recentlyPlayed', meta.requestId),
      )
      .addCase(fetchRecentlyPlayed.rejected, (state, action) => void end(state, 'recentlyPlayed', action))
      .addCase(fetchRecentlyPlayed.fulfilled, (state, action) => {
        if (!end(state, 'recentlyPlayed', action)) return;
        state.recentlyPlayed = action.payload.events;
        state.ownerUserId = action.payload.ownerUserId ?? state.ownerUserId;
      }),
});

function dismiss(state: HomeState, items: Dismissed[]) {
  state.dismissedRecentlyPlayed = [
    ...new Set([...state.dismissedRecentlyPlayed, ...items.map(dismissalKey)]),
  ];
}

export const homeActions = {
  ...homeSlice.actions,
  resetHomeCache,
  setHomeOwnerUserId,
  fetchStationsMadeForYou,
  fetchPlaylistsMadeForYou,
  fetchRecentlyPlayed,
};
