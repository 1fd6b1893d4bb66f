import { createSlice, current, isAnyOf, type PayloadAction } from '@reduxjs/toolkit';
import type { ViewMode } from '../library/libraryTypes';
import { reuseEqual } from '../reuseEqual';
import { settleLoad } from '../runningLoads';
import type { Track } from '../tracks/trackTypes';
import {
  fetchPlaylist,
  fetchPremadePlaylist,
  refresh,
  refreshPlaylist,
  refreshRecommendations,
  refreshTracks,
  searchTracks,
} from './playlistOperations';
import type { Playlist, PlaylistState, PlaylistTracks, PremadePlaylist } from './playlistTypes';

type OpenPlaylist = Playlist | PremadePlaylist;

const initialState: PlaylistState = {
  playlist: null,
  tracks: [],
  waitingTracks: [],
  recommedations: [],
  loading: true,
  loadingRecommendations: false,
  order: 'ALL',
  view: 'LIST',
  searchTerm: '',
  searchResults: [],
  loadingSearchResults: false,
  running: { playlist: null, record: null, tracks: null, recommendations: null, search: null },
};

/** From here on nothing that was asked for the former playlist is welcome. */
function forgetRequests(state: PlaylistState) {
  state.running = { ...initialState.running };
  state.loadingRecommendations = false;
  state.loadingSearchResults = false;
}

function showRecord(state: PlaylistState, playlist: OpenPlaylist) {
  state.playlist = reuseEqual(state.playlist && current(state.playlist), playlist);
}

function showTracks(state: PlaylistState, { tracks, waitingTracks }: PlaylistTracks) {
  state.tracks = reuseEqual(current(state.tracks), tracks);
  state.waitingTracks = reuseEqual(current(state.waitingTracks), waitingTracks);
}

const withoutTrack = (tracks: Track[], id: string) => tracks.filter(track => track.id !== id);

export const playlistSlice = createSlice({
  name: 'playlist',
  initialState,
  reducers: {
    setPlaylist(state, { payload }: PayloadAction<{ playlist: OpenPlaylist | null }>) {
      // Closed before its first load has ended, a playlist is known to nobody but that load.
      if (!payload.playlist || state.playlist?.id !== payload.playlist.id) forgetRequests(state);
      state.playlist = payload.playlist;
      if (payload.playlist) return;
      state.tracks = [];
      state.loading = true;
      state.view = 'LIST';
    },
    /** An edited record, which may arrive when its playlist is no longer the open one. */
    updatePlaylist(state, { payload }: PayloadAction<{ playlist: OpenPlaylist }>) {
      if (state.playlist?.id === payload.playlist.id) state.playlist = payload.playlist;
    },
    setTracks(state, { payload }: PayloadAction<{ tracks: Track[] }>) {
      state.tracks = payload.tracks;
    },
    reorderTracks(state, { payload: { from, to } }: PayloadAction<{ from: number; to: number }>) {
      state.tracks.splice(to, 0, ...state.tracks.splice(from, 1));
    },
    removeTrack(state, { payload: { id } }: PayloadAction<{ id: string }>) {
      state.tracks = withoutTrack(state.tracks, id);
      state.waitingTracks = state.waitingTracks.filter(({ sourceId }) => sourceId !== id);
    },
    removeTrackFromRecommendations(state, { payload }: PayloadAction<{ id: string }>) {
      state.recommedations = withoutTrack(state.recommedations, payload.id);
    },
    removeTrackFromSearchResults(state, { payload }: PayloadAction<{ id: string }>) {
      state.searchResults = withoutTrack(state.searchResults, payload.id);
    },
    setSearchTerm(state, { payload }: PayloadAction<{ term: string }>) {
      state.searchTerm = payload.term;
    },
    setView(state, { payload }: PayloadAction<{ view: ViewMode }>) {
      state.view = payload.view;
    },
    setOrder(state, { payload }: PayloadAction<{ order: string }>) {
      state.order = payload.order;
    },
    resetOrder(state, { payload }: PayloadAction<{ order?: string }>) {
      state.order = payload.order ?? 'ALL';
    },
  },
  extraReducers: builder =>
    builder
      .addCase(refresh.pending, ({ running }, { meta }) => {
        running.record = meta.requestId;
        running.tracks = meta.requestId;
      })
      .addCase(refresh.fulfilled, (state, action) => {
        const { playlist, tracks, waitingTracks } = action.payload;
        if (settleLoad(state.running, 'record', action)) showRecord(state, playlist);
        if (!settleLoad(state.running, 'tracks', action)) return;
        showTracks(state, { tracks, waitingTracks });
        const ids = new Set(tracks.map(track => track.id));
        state.recommedations = state.recommedations.filter(track => !ids.has(track.id));
      })
      .addCase(refreshPlaylist.pending, ({ running }, { meta }) => {
        running.record = meta.requestId;
      })
      .addCase(refreshPlaylist.fulfilled, (state, action) => {
        if (settleLoad(state.running, 'record', action)) showRecord(state, action.payload);
      })
      .addCase(refreshTracks.pending, ({ running }, { meta }) => {
        running.tracks = meta.requestId;
      })
      .addCase(refreshTracks.fulfilled, (state, action) => {
        if (!settleLoad(state.running, 'tracks', action)) return;
        showTracks(state, action.payload);
        state.loading = false;
      })
      .addCase(refreshRecommendations.pending, (state, { meta }) => {
        state.running.recommendations = meta.requestId;
        state.loadingRecommendations = true;
      })
      .addCase(refreshRecommendations.fulfilled, (state, action) => {
        if (!settleLoad(state.running, 'recommendations', action)) return;
        const known = new Set([...state.tracks, ...state.recommedations].map(track => track.id));
        const isFirst = state.recommedations.length === 0;
        state.recommedations.push(...action.payload.filter(track => isFirst || !known.has(track.id)));
        state.loadingRecommendations = false;
      })
      .addCase(searchTracks.pending, (state, { meta }) => {
        state.running.search = meta.requestId;
        state.searchTerm = meta.arg;
        state.loadingSearchResults = true;
      })
      .addMatcher(isAnyOf(searchTracks.fulfilled, searchTracks.rejected), (state, action) => {
        if (!settleLoad(state.running, 'search', action)) return;
        state.searchResults = searchTracks.fulfilled.match(action) ? action.payload : [];
        state.loadingSearchResults = false;
      })
      .addMatcher(isAnyOf(fetchPlaylist.pending, fetchPremadePlaylist.pending), (state, { meta }) => {
        state.running.playlist = meta.requestId;
        state.loading = true;
        if (state.playlist) return;
        state.tracks = [];
        state.waitingTracks = [];
        state.recommedations = [];
      })
      .addMatcher(isAnyOf(fetchPlaylist.fulfilled, fetchPremadePlaylist.fulfilled), (state, action) => {
        if (!settleLoad(state.running, 'playlist', action)) return;
        forgetRequests(state);
        state.loading = false;
        state.searchTerm = '';
        state.searchResults = [];
        state.recommedations = [];
        showRecord(state, action.payload.playlist);
        showTracks(state, action.payload);
      })
      .addMatcher(isAnyOf(fetchPlaylist.rejected, fetchPremadePlaylist.rejected), (state, action) => {
        if (!settleLoad(state.running, 'playlist', action)) return;
        const { order, view } = state;
        Object.assign(state, { ...initialState, loading: false, order, view });
      }),
});

export const playlistActions = {
  ...playlistSlice.actions,
  fetchPlaylist,
  fetchPremadePlaylist,
  refresh,
  refreshPlaylist,
  refreshRecommendations,
  refreshTracks,
  searchTracks,
};
