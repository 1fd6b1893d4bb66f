/*
 * Holds the state of the playlist page: the open playlist, its tracks, the tracks that still wait
 * to be added, recommendations and search results. Opening a playlist replaces all of these, while
 * reloads replace only the record or the tracks, and edits are shown before the service confirms
 * them. `loads` is shared with the thunks, which look there to see whether their request is still
 * awaited. Reloaded data passes through `reuseEqual`, so unchanged objects keep their identity.
 */
import { createSlice, current, freeze, type PayloadAction } from '@reduxjs/toolkit';
import type { ViewMode } from '../listTypes';
import { followLoad } from '../store/followLoad';
import { reuseEqual } from '../store/reuseEqual';
import { mediaEdited } from '../store/serviceEvents';
import { isExternalTrack } from '../tracks/trackRules';
import type { Track } from '../tracks/trackTypes';
import {
  fetchPlaylist,
  fetchPremadePlaylist,
  refreshPlaylist,
  refreshRecommendations,
  refreshTracks,
  searchTracks,
} from './playlistOperations';
import { describeOutsideTrack } from './playlistRecords';
import type { Playlist, PlaylistState, PlaylistTracks, PremadePlaylist } from './playlistTypes';

type OpenPlaylist = Playlist | PremadePlaylist;

/**
 * `loading` starts as true and is set to true again when the page closes, so a page counts as
 * loading even before its first request.
 */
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
  loads: {},
};

/** Ignores the responses of all pending requests for the former playlist. */
function forgetRequests(state: PlaylistState) {
  // The thunks find their request id here. Without it they neither repeat a stale request nor
  // leave the page after a 404.
  state.loads = {};
  state.loadingRecommendations = false;
  state.loadingSearchResults = false;
}

function showRecord(state: PlaylistState, playlist: OpenPlaylist) {
  // `current` only accepts drafts, so null has to be passed on without it.
  state.playlist = reuseEqual(state.playlist && current(state.playlist), playlist);
}

/**
 * Both lists must still be drafts here, because `current` throws for a plain array. So a reducer
 * must not assign new lists before it calls this.
 */
function showTracks(state: PlaylistState, { tracks, waitingTracks }: PlaylistTracks) {
  // Immer skips frozen objects. Otherwise it would search thousands of tracks for changes.
  state.tracks = freeze(reuseEqual(current(state.tracks), tracks));
  state.waitingTracks = reuseEqual(current(state.waitingTracks), waitingTracks);
}

/**
 * Filters the plain list, so that Immer doesn't create a draft for each track, and freezes the
 * result as `showTracks` does. The list must be a draft.
 */
const withoutTrack = (tracks: Track[], id: string) =>
  freeze(current(tracks).filter(track => track.id !== id));

export const playlistSlice = createSlice({
  name: 'playlist',
  initialState,
  reducers: {
    setPlaylist(state, { payload }: PayloadAction<{ playlist: OpenPlaylist | null }>) {
      // While the playlist is loading, `state.playlist` is null. If the page closes then, the response must be ignored.
      if (!payload.playlist || state.playlist?.id !== payload.playlist.id) forgetRequests(state);
      state.playlist = payload.playlist;
      if (payload.playlist) return;
      // Waiting tracks and recommendations stay until the next load, whose pending case empties
      // them while no playlist is open.
      state.tracks = [];
      state.loading = true;
      state.view = 'LIST';
    },
    /** Shows an edited playlist, unless the user has closed it or opened another one meanwhile. */
    updatePlaylist(state, { payload }: PayloadAction<{ playlist: OpenPlaylist }>) {
      if (state.playlist?.id === payload.playlist.id) state.playlist = payload.playlist;
    },
    setTracks(state, { payload }: PayloadAction<{ tracks: Track[] }>) {
      state.tracks = payload.tracks;
    },
    reorderTracks(state, { payload: { from, to } }: PayloadAction<{ from: number; to: number }>) {
      // The inner `splice` runs first, so `to` is a position in the list without the moved track:
      // from 0 to 2 turns a, b, c into b, c, a.
      state.tracks.splice(to, 0, ...state.tracks.splice(from, 1));
    },
    /** Shows the track at once, because the reload may have to wait until other tracks are added. */
    addTrack(state, { payload }: PayloadAction<{ playlistId: string; track: Track }>) {
      const { playlistId, track } = payload;
      if (state.playlist?.id !== playlistId) return;
      // A track that is already listed moves to the end instead of appearing twice. Tracks of
      // other catalogues go to the waiting list.
      if (!isExternalTrack(track)) state.tracks = [...withoutTrack(state.tracks, track.id), track];
      else state.waitingTracks.push({ sourceId: track.id, meta: describeOutsideTrack(track) });
    },
    // The id may belong to a listed or a waiting track, so both lists are filtered. `addTrack`
    // stores the track's id as `sourceId`.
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
  extraReducers(builder) {
    // Both kinds of playlist share one entry in `loads`, because only one of them can be open.
    for (const load of [fetchPlaylist, fetchPremadePlaylist])
      followLoad(builder, load, 'playlist', {
        flag: 'loading',
        pending(state) {
          // If a playlist is already shown, it stays visible until the response replaces it.
          if (state.playlist) return;
          state.tracks = [];
          state.waitingTracks = [];
          state.recommedations = [];
        },
        fulfilled(state, { payload }) {
          // Comes first, so that recommendations or search results requested for the former
          // content can't be added to the new playlist.
          forgetRequests(state);
          state.searchTerm = '';
          state.searchResults = [];
          state.recommedations = [];
          showRecord(state, payload.playlist);
          showTracks(state, payload);
        },
        rejected(state) {
          // The order and view that the user has chosen survive a failed load, and `loads` keeps
          // the record of the failure.
          const { order, view, loads } = state;
          // `loading: false` has to follow the spread, because the initial value is true.
          Object.assign(state, { ...initialState, loading: false, order, view, loads });
        },
      });
    builder.addCase(mediaEdited, ({ playlist }, { payload: { id, changes } }) => {
      // `playlist` is a draft, so assigning to it changes the state. Edits of other media are
      // ignored.
      if (playlist?.id === id) Object.assign(playlist, changes);
    });
    followLoad(builder, refreshPlaylist, 'record', {
      fulfilled: (state, { payload }) => showRecord(state, payload),
    });
    followLoad(builder, refreshTracks, 'tracks', {
      fulfilled(state, { payload }) {
        // An empty response doesn't remove tracks that the record still lists.
        if (payload.tracks.length > 0 || !state.playlist?.tracks?.length) showTracks(state, payload);
        state.loading = false;
      },
    });
    followLoad(builder, refreshRecommendations, 'recommendations', {
      flag: 'loadingRecommendations',
      fulfilled(state, { payload }) {
        const known = new Set([...state.tracks, ...state.recommedations].map(track => track.id));
        // Has to be read before the push. The first response is taken as a whole, while later ones
        // only add unknown tracks: if 'r1' is shown, a response with 'r1' and 'r2' adds just 'r2'.
        const isFirst = state.recommedations.length === 0;
        state.recommedations.push(...payload.filter(track => isFirst || !known.has(track.id)));
      },
    });
    followLoad(builder, searchTracks, 'search', {
      flag: 'loadingSearchResults',
      // The term is stored when the search starts, so it is already up to date while the results
      // are loading.
      pending(state, { meta }) {
        state.searchTerm = meta.arg;
      },
      fulfilled(state, { payload }) {
        state.searchResults = payload;
      },
      // Without this, the results of the former term would remain under the new one.
      rejected(state) {
        state.searchResults = [];
      },
    });
  },
});

export const playlistActions = playlistSlice.actions;
