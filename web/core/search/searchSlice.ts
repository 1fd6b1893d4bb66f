import { createSlice, isAnyOf, type PayloadAction } from '@reduxjs/toolkit';
import { followLoad, type LoadOperation } from '../store/followLoad';
import { contentCreated, itemGone, mediaEdited } from '../store/serviceEvents';
import { followLibrary } from './followLibrary';
import {
  fetchMoreSongs,
  fetchOutsideSongs,
  fetchPlaylists,
  fetchSearch,
  fetchSongs,
  fetchStations,
} from './searchOperations';
import { mergeExternalTitles, pickTopResult } from './searchRules';
import type {
  FoundPlaylist,
  FoundStation,
  SearchItem,
  SearchPart,
  SearchSection,
  SearchState,
} from './searchTypes';

const initialState: SearchState = {
  query: '',
  loads: {},
  outdated: [],
  top: null,
  songs: [],
  moreSongsFrom: null,
  stations: [],
  playlists: [],
  relatedStations: [],
  relatedPlaylists: [],
  relatedStationsLoading: false,
  relatedPlaylistsLoading: false,
  relatedForQuery: '',
  section: 'ALL',
};

/** Clears the results of the former query, which would look like results of the new one. */
function begin(state: SearchState, query: string) {
  if (state.query === query) return;
  Object.assign(state, { ...initialState, query, loads: {}, section: state.section });
}

const TOP_KINDS = ['TRACK', 'STATION', 'PLAYLIST', 'PREMADE-STATION', 'PREMADE_PLAYLIST'] as const;
const TOP_CANDIDATES = 3; // results of each kind that compete for the top result

function chooseTop(state: SearchState) {
  const found: SearchItem[] = [...state.songs, ...state.stations, ...state.playlists];
  const candidates = TOP_KINDS.flatMap(kind =>
    found.filter(({ type }) => type === kind).slice(0, TOP_CANDIDATES),
  );
  state.top = pickTopResult(candidates, state.query);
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
  extraReducers(builder) {
    const follow = <Answer>(
      load: LoadOperation<Answer, string>,
      part: SearchPart,
      show: (state: SearchState, answer: Answer) => void,
    ) =>
      followLoad(builder, load, part, {
        pending(state, { meta }) {
          begin(state, meta.arg);
          state.outdated = state.outdated.filter(each => each !== part);
        },
        fulfilled: (state, { payload }) => show(state, payload),
      });

    follow(fetchSearch, 'search', (state, { stations, playlists }) => {
      // The pages for stations and playlists load longer lists, which must not be replaced.
      const isComplete = (part: SearchPart) => state.loads[part]?.result && !state.outdated.includes(part);
      if (!isComplete('stations')) state.stations = stations;
      if (!isComplete('playlists')) state.playlists = playlists;
      chooseTop(state);
    });
    follow(fetchStations, 'stations', (state, stations) => {
      state.stations = stations;
    });
    follow(fetchPlaylists, 'playlists', (state, playlists) => {
      state.playlists = playlists;
    });
    follow(fetchSongs, 'songs', (state, { songs, moreFrom }) => {
      state.songs = mergeExternalTitles(songs, state.songs, state.query);
      state.moreSongsFrom = moreFrom;
      chooseTop(state);
    });
    follow(fetchOutsideSongs, 'outsideSongs', (state, songs) => {
      state.songs = mergeExternalTitles(state.songs, songs, state.query);
      chooseTop(state);
    });
    builder.addCase(fetchMoreSongs.fulfilled, (state, { meta, payload: { songs, moreFrom } }) => {
      if (state.query !== meta.arg) return;
      const shown = new Set(state.songs.map(({ id }) => id));
      const merged = mergeExternalTitles(state.songs, songs, state.query);
      state.songs.push(...merged.filter(({ id }) => !shown.has(id)));
      state.moreSongsFrom = moreFrom;
    });
    followLibrary(builder, ({ top, stations, playlists }) => [
      ...(top ? [top] : []),
      ...stations,
      ...playlists,
    ]);
    builder.addCase(itemGone, (state, { payload: { id } }) => {
      state.stations = state.stations.filter(station => station.id !== id);
      state.playlists = state.playlists.filter(playlist => playlist.id !== id);
      if (state.top?.id === id) chooseTop(state);
    });
    builder.addMatcher(isAnyOf(contentCreated, mediaEdited), state => {
      state.outdated = ['search', 'stations', 'playlists'];
    });
  },
});

export const searchActions = searchSlice.actions;
