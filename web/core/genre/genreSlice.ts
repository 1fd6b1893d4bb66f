/*
 * Holds the state of the open genre, business type or tempo page, including its filters and what
 * is known about available types. `followLoad` ties each thunk to a named load: page thunks share
 * the name "page", while filter loads are named after their type. A page's pending handler sets
 * `openPage` and its fulfilled handler overwrites the content and clears the filters. For a
 * filter, pending marks the id as loading, and later handlers use that mark to decide whether the
 * rows are still wanted.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { type Follow, followLoad } from '../store/followLoad';
import {
  businessPage,
  fetchBusinessTracks,
  fetchBusinessTypeAvailability,
  fetchBusinessTypeSubBusinessTypeContent,
  fetchGenreBusinessTypeContent,
  fetchGenreTracks,
  fetchMoodBusinessTypeContent,
  fetchSubBusinessTypeAvailability,
  fetchTracksByBpm,
  genrePage,
  refreshBusinessTracks,
  refreshGenreTracks,
  tempoPage,
} from './genreOperations';
import type { BusinessPlaylists, BusinessStations, GenreContent, GenreState } from './genreTypes';

const noRows = {
  tracks: [],
  businessTypeStations: [],
  businessTypePlaylists: [],
  missing: null,
} satisfies Partial<GenreState>;

/**
 * Selection, loading ids and rows are reset together. Clearing the loading ids is what makes
 * `addTypeRows` ignore responses that arrive after the reset.
 */
const noTypeFilter = {
  filteredBusinessTypeStations: [],
  filteredBusinessTypePlaylists: [],
  selectedBusinessTypeIds: [],
  filteringBusinessTypeIds: [],
} satisfies Partial<GenreState>;

const noSubTypeFilter = {
  filteredSubBusinessTypeStations: [],
  filteredSubBusinessTypePlaylists: [],
  selectedSubBusinessTypeIds: [],
  filteringSubBusinessTypeIds: [],
} satisfies Partial<GenreState>;

const initialState: GenreState = {
  openPage: null,
  view: 'GRID',
  stations: [],
  playlists: [],
  loading: false,
  ...noRows,
  ...noTypeFilter,
  ...noSubTypeFilter,
  businessTypeAvailability: null,
  subBusinessTypeAvailability: null,
  loads: {},
};

/**
 * Removes every occurrence of the id and returns a new array; an id that isn't there changes
 * nothing.
 */
const without = (ids: string[], id: string) => ids.filter(other => other !== id);

const nothingKnown = {
  businessTypeAvailability: null,
  subBusinessTypeAvailability: null,
} satisfies Partial<GenreState>;

/** Clears the content of the former page. */
function open(state: GenreState, page: string) {
  // When the same page is reloaded, it is still known which business types have items.
  if (state.openPage !== page) Object.assign(state, nothingKnown);
  // `view` is left alone, so the chosen layout carries over to the next page. The sub-type filter
  // isn't cleared here either; `showPage` does that when the content arrives.
  Object.assign(state, noRows, noTypeFilter, { openPage: page, stations: [], playlists: [] });
}

const showPage = {
  flag: 'loading',
  // The payload has every field of `GenreContent`, so nothing of the earlier content remains. Both
  // filters are cleared because their rows were loaded for the content that is being replaced.
  fulfilled: (state: GenreState, { payload }: { payload: GenreContent }) =>
    void Object.assign(state, payload, noTypeFilter, noSubTypeFilter),
} as const;

/**
 * Every type gets a load name of its own, such as "type Bar", instead of the single name that page
 * loads share.
 */
const typeLoad = ({ businessTypeId }: { businessTypeId: string }) => `type ${businessTypeId}`;

type TypeRows = { stations: BusinessStations[]; playlists: BusinessPlaylists[] };

/** Adds the rows of a selected business type, unless it was deselected meanwhile. */
const addTypeRows: Follow<GenreState, TypeRows, { businessTypeId: string }> = {
  pending(state, { meta }) {
    const id = meta.arg.businessTypeId;
    // Puts a new selection first, but leaves a type that is already selected in its place.
    if (!state.selectedBusinessTypeIds.includes(id)) state.selectedBusinessTypeIds.unshift(id);
    state.filteringBusinessTypeIds.push(id);
  },
  fulfilled(state, { meta, payload: { stations, playlists } }) {
    const id = meta.arg.businessTypeId;
    // The id is missing here if the type was deselected or the filters were reset while the
    // request ran; the rows are then dropped.
    if (!state.filteringBusinessTypeIds.includes(id)) return;
    state.filteringBusinessTypeIds = without(state.filteringBusinessTypeIds, id);
    // Earlier rows of this type are replaced rather than doubled, and the new ones go to the end.
    // An empty response therefore removes the old rows.
    state.filteredBusinessTypeStations = [
      ...state.filteredBusinessTypeStations.filter(row => row.id !== id),
      ...stations,
    ];
    state.filteredBusinessTypePlaylists = [
      ...state.filteredBusinessTypePlaylists.filter(row => row.id !== id),
      ...playlists,
    ];
  },
  rejected(state, { meta }) {
    const id = meta.arg.businessTypeId;
    // A failed load takes back the selection that pending made, so the filter doesn't show a type
    // as chosen when its rows couldn't be loaded.
    state.selectedBusinessTypeIds = without(state.selectedBusinessTypeIds, id);
    state.filteringBusinessTypeIds = without(state.filteringBusinessTypeIds, id);
  },
};

export const genreSlice = createSlice({
  name: 'genre',
  initialState,
  reducers: {
    setView(state, { payload }: PayloadAction<{ view: GenreState['view'] }>) {
      state.view = payload.view;
    },
    /** For when the user leaves the page. */
    clearData(state) {
      Object.assign(state, noRows, noTypeFilter, noSubTypeFilter, {
        openPage: null,
        view: 'GRID',
        loading: false,
      });
      // `unlessLoading` reads this record to tell whether the page is already being fetched.
      delete state.loads.page;
    },
    // Rows still on their way are dropped too, since their ids are no longer among the loading
    // ones.
    resetBusinessTypeFilters: state => void Object.assign(state, noTypeFilter),
    resetSubBusinessTypeFilters: state => void Object.assign(state, noSubTypeFilter),
    selectLoadedBusinessType(state, { payload: id }: PayloadAction<string>) {
      state.selectedBusinessTypeIds = [id];
      state.filteringBusinessTypeIds = [];
      // Needs no request, as the page already holds these rows. The copies take the selected id,
      // because `removeBusinessTypeFilter` finds rows by it. This selection replaces all others.
      state.filteredBusinessTypeStations = state.businessTypeStations.map(row => ({ ...row, id }));
      state.filteredBusinessTypePlaylists = state.businessTypePlaylists.map(row => ({ ...row, id }));
    },
    removeBusinessTypeFilter(state, { payload: id }: PayloadAction<string>) {
      state.selectedBusinessTypeIds = without(state.selectedBusinessTypeIds, id);
      // Removing the id here as well keeps a late response from bringing the rows back.
      state.filteringBusinessTypeIds = without(state.filteringBusinessTypeIds, id);
      state.filteredBusinessTypeStations = state.filteredBusinessTypeStations.filter(row => row.id !== id);
      state.filteredBusinessTypePlaylists = state.filteredBusinessTypePlaylists.filter(row => row.id !== id);
    },
    removeSubBusinessTypeFilter(state, { payload: key }: PayloadAction<string>) {
      state.selectedSubBusinessTypeIds = without(state.selectedSubBusinessTypeIds, key);
      // As with business types, a response that arrives after this finds its key gone and is
      // ignored.
      state.filteringSubBusinessTypeIds = without(state.filteringSubBusinessTypeIds, key);
      state.filteredSubBusinessTypeStations = state.filteredSubBusinessTypeStations.filter(
        row => row.key !== key,
      );
      state.filteredSubBusinessTypePlaylists = state.filteredSubBusinessTypePlaylists.filter(
        row => row.key !== key,
      );
    },
  },
  extraReducers(builder) {
    followLoad(builder, fetchGenreTracks, 'page', {
      ...showPage,
      // Opens the page at once, so `openPage` already has the new name while the request runs, as
      // `unlessLoading` requires.
      pending: (state, { meta }) => open(state, genrePage(meta.arg)),
    });
    followLoad(builder, fetchTracksByBpm, 'page', {
      ...showPage,
      pending(state, { meta }) {
        const page = tempoPage(meta.arg);
        // While the open page is refreshed, it keeps its content.
        if (state.openPage !== page) open(state, page);
      },
    });
    followLoad(builder, fetchBusinessTracks, 'page', {
      ...showPage,
      pending(state, { meta }) {
        open(state, businessPage(meta.arg));
        // `open` resets only the business type filter, so the sub-type filter of the former page
        // has to be cleared separately.
        Object.assign(state, noSubTypeFilter);
      },
    });
    followLoad(builder, refreshGenreTracks, 'page', {
      ...showPage,
      // The page keeps its tracks and rows during a refresh; just the business type filter is
      // cleared right away.
      pending: state => void Object.assign(state, noTypeFilter),
    });
    // Without a pending handler, content and filters both stay until the new content arrives.
    followLoad(builder, refreshBusinessTracks, 'page', showPage);

    followLoad(builder, fetchBusinessTypeAvailability, 'typeAvailability', {
      fulfilled(state, { payload }) {
        // The thunk starts from the results already known and returns them with the new ones, so
        // replacing the whole record loses nothing.
        state.businessTypeAvailability = payload;
      },
    });
    followLoad(builder, fetchSubBusinessTypeAvailability, 'subTypeAvailability', {
      fulfilled(state, { payload }) {
        state.subBusinessTypeAvailability = payload;
      },
    });

    // Genre and mood pages share load names and handlers, so the loading ids they write are the
    // ones `isTypeIdle` checks for both.
    followLoad(builder, fetchGenreBusinessTypeContent, typeLoad, addTypeRows);
    followLoad(builder, fetchMoodBusinessTypeContent, typeLoad, addTypeRows);
    followLoad(
      builder,
      fetchBusinessTypeSubBusinessTypeContent,
      ({ subBusinessTypeId }) => `sub-type ${subBusinessTypeId}`,
      {
        // Follows the same course as `addTypeRows`, but on the sub-type fields: mark as selected
        // and loading, then add the rows or undo the selection.
        pending(state, { meta }) {
          const key = meta.arg.subBusinessTypeId;
          if (!state.selectedSubBusinessTypeIds.includes(key)) state.selectedSubBusinessTypeIds.unshift(key);
          state.filteringSubBusinessTypeIds.push(key);
        },
        fulfilled(state, { meta, payload: { stations, playlists } }) {
          const key = meta.arg.subBusinessTypeId;
          // A sub-type that was deselected in the meantime gets no rows.
          if (!state.filteringSubBusinessTypeIds.includes(key)) return;
          state.filteringSubBusinessTypeIds = without(state.filteringSubBusinessTypeIds, key);
          state.filteredSubBusinessTypeStations = [
            ...state.filteredSubBusinessTypeStations.filter(row => row.key !== key),
            ...stations,
          ];
          state.filteredSubBusinessTypePlaylists = [
            ...state.filteredSubBusinessTypePlaylists.filter(row => row.key !== key),
            ...playlists,
          ];
        },
        rejected(state, { meta }) {
          const key = meta.arg.subBusinessTypeId;
          state.selectedSubBusinessTypeIds = without(state.selectedSubBusinessTypeIds, key);
          state.filteringSubBusinessTypeIds = without(state.filteringSubBusinessTypeIds, key);
        },
      },
    );
  },
});

export const genreActions = genreSlice.actions;
