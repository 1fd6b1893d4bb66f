import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { followLoad, isListShown } from '../store/followLoad';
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
  loads: {},
};

/** Returns the total number of items, or undefined while there may be more pages. */
function countItems(total: number | undefined, held: number, page: readonly unknown[]) {
  if (page.length < PAGE_SIZE) return held;
  return total !== undefined && total > held ? total : undefined;
}

/** Leaves out duplicates: if items were published meanwhile, the next page begins with items of the previous one. */
function addPage<T extends { id: string }>(held: T[], page: T[]) {
  const ids = new Set(held.map(({ id }) => id));
  held.push(...page.filter(({ id }) => !ids.has(id)));
}

export const browseSlice = createSlice({
  name: 'browse',
  initialState,
  reducers: {
    setSection(state, { payload }: PayloadAction<BrowseSection>) {
      state.section = payload;
    },
  },
  extraReducers(builder) {
    followLoad(builder, fetchMoods, 'moods', {
      flag: 'loadingMoods',
      isShown: isListShown('moods'),
      fulfilled(state, { payload }) {
        state.moods = payload.moods;
        state.ownerUserId = payload.ownerUserId ?? state.ownerUserId;
      },
    });
    followLoad(builder, fetchCuratedPlaylists, 'curatedPlaylists', {
      flag: 'loadingCuratedPlaylists',
      isShown: isListShown('curatedPlaylists'),
      fulfilled(state, { payload: { playlists, ownerUserId } }) {
        state.curatedPlaylists = playlists;
        state.curatedPlaylistsTotal = countItems(state.curatedPlaylistsTotal, playlists.length, playlists);
        state.ownerUserId = ownerUserId ?? state.ownerUserId;
      },
    });
    followLoad(builder, fetchMoreCuratedPlaylists, 'curatedPlaylists', {
      flag: 'loadingMoreCuratedPlaylists',
      fulfilled(state, { payload: page }) {
        addPage(state.curatedPlaylists, page);
        const held = state.curatedPlaylists.length;
        state.curatedPlaylistsTotal = countItems(state.curatedPlaylistsTotal, held, page);
      },
    });
    followLoad(builder, fetchCuratedStations, 'curatedStations', {
      flag: 'loadingCuratedStations',
      isShown: isListShown('curatedStations'),
      fulfilled(state, { payload: { stations, ownerUserId } }) {
        state.curatedStations = stations;
        state.curatedStationsTotal = countItems(state.curatedStationsTotal, stations.length, stations);
        state.ownerUserId = ownerUserId ?? state.ownerUserId;
      },
    });
    followLoad(builder, fetchMoreCuratedStations, 'curatedStations', {
      flag: 'loadingMoreCuratedStations',
      fulfilled(state, { payload: page }) {
        addPage(state.curatedStations, page);
        const held = state.curatedStations.length;
        state.curatedStationsTotal = countItems(state.curatedStationsTotal, held, page);
      },
    });
  },
});

export const browseActions = browseSlice.actions;
