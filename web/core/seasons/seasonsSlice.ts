import { createSlice } from '@reduxjs/toolkit';
import { followLoad } from '../store/followLoad';
import { fetchCurrentSeasonalContent } from './seasonsOperations';
import type { SeasonsState } from './seasonTypes';

const initialState: SeasonsState = {
  ownerUserId: null,
  seasons: [],
  stationsBySeason: {},
  playlistsBySeason: {},
  loading: false,
  loaded: false,
  failed: [],
  loads: {},
};

export const seasonsSlice = createSlice({
  name: 'seasons',
  initialState,
  reducers: {},
  extraReducers(builder) {
    followLoad(builder, fetchCurrentSeasonalContent, 'seasons', {
      flag: 'loading',
      isShown: ({ loaded }) => loaded,
      fulfilled(state, { payload: { content, failed, ownerUserId } }) {
        state.loaded = true;
        state.failed = failed;
        state.ownerUserId = ownerUserId ?? state.ownerUserId;
        state.seasons = content.map(({ season }) => season);
        state.stationsBySeason = Object.fromEntries(
          content.map(({ season, stations }) => [season.key, stations]),
        );
        state.playlistsBySeason = Object.fromEntries(
          content.map(({ season, playlists }) => [season.key, playlists]),
        );
      },
      rejected(state) {
        state.failed = ['stations', 'playlists'];
      },
    });
  },
});
