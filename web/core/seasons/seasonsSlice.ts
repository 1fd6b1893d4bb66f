import { createSlice } from '@reduxjs/toolkit';
import { settleLoad } from '../runningLoads';
import { resetSeasonalContent, setSeasonsOwnerUserId } from './seasonsActions';
import { fetchCurrentSeasonalContent } from './seasonsOperations';
import type { SeasonsState } from './seasonTypes';

const initialState: SeasonsState = {
  ownerUserId: null,
  seasons: [],
  stationsBySeason: {},
  playlistsBySeason: {},
  loading: false,
  loaded: false,
  running: { seasons: null },
  results: {},
};

export const seasonsSlice = createSlice({
  name: 'seasons',
  initialState,
  reducers: {},
  extraReducers: builder =>
    builder
      .addCase(resetSeasonalContent, () => initialState)
      .addCase(setSeasonsOwnerUserId, (state, { payload }) => {
        state.ownerUserId = payload;
      })
      .addCase(fetchCurrentSeasonalContent.pending, (state, { meta }) => {
        state.running.seasons = meta.requestId;
        state.loading = !state.loaded;
      })
      .addCase(fetchCurrentSeasonalContent.rejected, (state, action) => {
        if (!settleLoad(state.running, 'seasons', action)) return;
        state.loading = false;
        state.results = { stations: 'failed', playlists: 'failed' };
      })
      .addCase(fetchCurrentSeasonalContent.fulfilled, (state, action) => {
        if (!settleLoad(state.running, 'seasons', action)) return;
        const { content, failed, ownerUserId } = action.payload;
        state.loading = false;
        state.loaded = true;
        state.results = { stations: 'loaded', playlists: 'loaded' };
        for (const kind of failed) state.results[kind] = 'failed';
        state.ownerUserId = ownerUserId ?? state.ownerUserId;
        state.seasons = content.map(({ season }) => season);
        state.stationsBySeason = Object.fromEntries(
          content.map(({ season, stations }) => [season.key, stations]),
        );
        state.playlistsBySeason = Object.fromEntries(
          content.map(({ season, playlists }) => [season.key, playlists]),
        );
      }),
});

export const seasonsActions = {
  resetSeasonalContent,
  setSeasonsOwnerUserId,
  fetchCurrentSeasonalContent,
};
