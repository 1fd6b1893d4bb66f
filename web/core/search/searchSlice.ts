import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { fetchMoreSongs, fetchPlaylists, fetchSearch, fetchSongs, fetchStations } from './searchOperations';
import type { FetchedSection, FoundPlaylist, FoundStation, SearchSection, SearchState } from './searchTypes';

const initialState: SearchState = {
  query: '',
  fetched: { search: false, songs: false, stations: false, playlists: false },
  isComplete: { songs: false, stations: false, playlists: false },
  top: null,
  songs: [],
  songsTotal: 0,
  stations: [],
  playlists: [],
  relatedStations: [],
  relatedPlaylists: [],
  relatedStationsLoading: false,
  relatedPlaylistsLoading: false,
  relatedForQuery: '',
  loading: true,
  songsLoading: false,
  section: 'ALL',
};

/** Nothing of a former query stays: it would pass for results of the new one, above all when that fails. */
function begin(state: SearchState, query: string, section: FetchedSection) {
  if (state.query !== query) Object.assign(state, { ...initialState, query, section: state.section });
  state.fetched = { ...state.fetched, [section]: true };
}

/** Lets the section be asked for again. Failures of a former query say nothing about this one. */
function fail(state: SearchState, query: string, section: FetchedSection) {
  if (state.query === query) state.fetched[section] = false;
}

export const searchSlice = createSlice({
  name: 'search',
  initialState,
  reducers: {
    setSection(state, { payload }: PayloadAction<SearchSection>) {
      state.section = payload;
    },
    setRelatedStations(state, { payload }: PayloadAction<FoundStation[]>) {
      state.relatedStations = payload;
      state.relatedStationsLoading = false;
    },
    setRelatedPlaylists(state, { payload }: PayloadAction<FoundPlaylist[]>) {
      state.relatedPlaylists = payload;
      state.relatedPlaylistsLoading = false;
    },
    setRelatedStationsLoading(state, { payload }: PayloadAction<boolean>) {
      state.relatedStationsLoading = payload;
    },
    setRelatedPlaylistsLoading(state, { payload }: PayloadAction<boolean>) {
      state.relatedPlaylistsLoading = payload;
    },
    setRelatedForQuery(state, { payload }: PayloadAction<string>) {
      state.relatedForQuery = payload;
    },
  },
  // Answers arrive out of order: only those to the query on screen are taken.
  extraReducers: builder =>
    builder
      .addCase(fetchSearch.pending, (state, { meta }) => {
        begin(state, meta.arg, 'search');
        state.loading = true;
      })
      .addCase(
        fetchSearch.fulfilled,
        (state, { meta, payload: [top, [songs, total], stations, playlists] }) => {
          if (state.query !== meta.arg) return;
          state.top = top;
          if (!state.isComplete.songs) [state.songs, state.songsTotal] = [songs, total];
          if (!state.isComplete.stations) state.stations = stations;
          if (!state.isComplete.playlists) state.playlists = playlists;
          state.loading = false;
        },
      )
      .addCase(fetchSearch.rejected, (state, { meta }) => {
        fail(state, meta.arg, 'search');
        if (state.query === meta.arg) state.loading = false;
      })
      .addCase(fetchStations.pending, (state, { meta }) => begin(state, meta.arg, 'stations'))
      .addCase(fetchStations.fulfilled, (state, { meta, payload }) => {
        if (state.query !== meta.arg) return;
        state.stations = payload;
        state.isComplete.stations = true;
      })
      .addCase(fetchStations.rejected, (state, { meta }) => fail(state, meta.arg, 'stations'))
      .addCase(fetchPlaylists.pending, (state, { meta }) => begin(state, meta.arg, 'playlists'))
      .addCase(fetchPlaylists.fulfilled, (state, { meta, payload }) => {
        if (state.query !== meta.arg) return;
        state.playlists = payload;
        state.isComplete.playlists = true;
      })
      .addCase(fetchPlaylists.rejected, (state, { meta }) => fail(state, meta.arg, 'playlists'))
      .addCase(fetchSongs.pending, (state, { meta }) => {
        begin(state, meta.arg, 'songs');
        state.songsLoading = true;
      })
      .addCase(fetchSongs.fulfilled, (state, { meta, payload: [songs, total] }) => {
        if (state.query !== meta.arg) return;
        state.songs = songs;
        state.songsTotal = total;
        state.isComplete.songs = true;
        state.songsLoading = false;
      })
      .addCase(fetchSongs.rejected, (state, { meta }) => {
        fail(state, meta.arg, 'songs');
        if (state.query === meta.arg) state.songsLoading = false;
      })
      .addCase(fetchMoreSongs.fulfilled, (state, { meta, payload: [songs, total] }) => {
        if (state.query !== meta.arg) return;
        const shown = new Set(state.songs.map(track => track.id));
        const added = songs.filter(track => !shown.has(track.id));
        state.songs.push(...added);
        state.songsTotal = added.length > 0 ? total : state.songs.length;
      }),
});

export const searchActions = searchSlice.actions;
