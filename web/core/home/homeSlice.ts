import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { followLoad, isListShown } from '../store/followLoad';
import { updateZoneMediaToPlay } from '../zones/zonesActions';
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
  loads: {},
};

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
    /** Without a payload all items are removed. */
    clearRecentlyPlayed(state, { payload }: PayloadAction<Dismissed[] | undefined>) {
      dismiss(
        state,
        payload?.length ? payload : state.recentlyPlayed.map(({ type, media }) => ({ type, id: media })),
      );
    },
  },
  extraReducers(builder) {
    followLoad(builder, fetchStationsMadeForYou, 'stationsForYou', {
      flag: 'loadingStationsForYou',
      isShown: isListShown('stationsForYou'),
      fulfilled(state, { payload }) {
        state.stationsForYou = payload.stations;
        state.ownerUserId = payload.ownerUserId ?? state.ownerUserId;
      },
    });
    followLoad(builder, fetchPlaylistsMadeForYou, 'playlistsForYou', {
      flag: 'loadingPlaylistsForYou',
      isShown: isListShown('playlistsForYou'),
      fulfilled(state, { payload }) {
        state.playlistsForYou = payload.playlists;
        state.ownerUserId = payload.ownerUserId ?? state.ownerUserId;
      },
    });
    followLoad(builder, fetchRecentlyPlayed, 'recentlyPlayed', {
      flag: 'loadingRecentlyPlayed',
      isShown: isListShown('recentlyPlayed'),
      fulfilled(state, { payload }) {
        state.recentlyPlayed = payload.events;
        state.ownerUserId = payload.ownerUserId ?? state.ownerUserId;
      },
    });
    // Removed items reappear when they are played again.
    builder.addCase(updateZoneMediaToPlay, (state, { payload }) => {
      const played = dismissalKey(payload.context);
      state.dismissedRecentlyPlayed = state.dismissedRecentlyPlayed.filter(key => key !== played);
    });
  },
});

function dismiss(state: HomeState, items: Dismissed[]) {
  state.dismissedRecentlyPlayed = [
    ...new Set([...state.dismissedRecentlyPlayed, ...items.map(dismissalKey)]),
  ];
}

export const homeActions = {
  ...homeSlice.actions,
  fetchStationsMadeForYou,
  fetchPlaylistsMadeForYou,
  fetchRecentlyPlayed,
};
