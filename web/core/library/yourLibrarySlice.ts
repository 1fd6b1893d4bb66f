/*
 * Holds the library's lists of stations, playlists and schedules, along with the filter, search,
 * view and order settings of the library and of its page. Loads replace the lists through
 * followLoad, and reuseEqual compares each answer with the held list first. A created item is put
 * both into its list and into newItems, where it stays until a load lists it. Events about edited
 * and deleted items change the held records directly, without a new request.
 */
import { type ActionReducerMapBuilder, createSlice, current, type PayloadAction } from '@reduxjs/toolkit';
import type { OrderDirection, ViewMode } from '../listTypes';
import { MEDIA_KINDS } from '../mediaKinds';
import { playlistActions } from '../playlists/playlistSlice';
import { contentCreated, itemGone, mediaEdited } from '../store/serviceEvents';
import { followLoad, isListShown, type LoadOperation } from '../store/followLoad';
import { reuseEqual } from '../store/reuseEqual';
import {
  fetchMyPlaylists,
  fetchMySchedules,
  fetchMySharedPlaylists,
  fetchMyStations,
  fetchSyncablePlaylists,
} from './libraryOperations';
import type { LibraryFilter, LibraryItem, LibraryOrderBy, YourLibraryState } from './libraryTypes';

/**
 * Separate from initialState, so that resetPageFilters can restore just these fields.
 */
const initialPage = {
  pageFilter: 'ALL',
  pageSearch: '',
  pageView: 'GRID',
  pageOrderBy: 'id',
  pageOrderDirection: 'asc',
} satisfies Partial<YourLibraryState>;

/**
 * The three own lists start as loading although nothing was requested yet, so an empty array with
 * its flag set doesn't mean an empty library. Whether a list ever arrived is told by hasLoaded.
 */
const initialState: YourLibraryState = {
  ownerUserId: null,
  myStations: [],
  myPlaylists: [],
  mySharedPlaylists: [],
  mySchedules: [],
  newItems: [],
  hasLoaded: {},
  myStationsLoading: true,
  myPlaylistsLoading: true,
  mySchedulesLoading: true,
  syncablePlaylists: [],
  syncablePlaylistsLoading: false,
  filter: 'ALL',
  search: '',
  view: 'LIST',
  orderBy: 'id',
  orderDirection: 'asc',
  ...initialPage,
  loads: {},
};

type Filter = PayloadAction<{ filter: LibraryFilter }>;
type Search = PayloadAction<{ search: string }>;
type View = PayloadAction<{ view: ViewMode }>;
type OrderBy = PayloadAction<{ orderBy: LibraryOrderBy }>;
type Direction = PayloadAction<{ orderDirection: OrderDirection }>;

const LISTS = { station: 'myStations', playlist: 'myPlaylists', schedule: 'mySchedules' } as const;

/**
 * The type of an item isn't a key of LISTS, so MEDIA_KINDS translates it first.
 */
const listOf = ({ type }: LibraryItem) => LISTS[MEDIA_KINDS[type].own];

/** Adds the reducers for one of the lists. New items that the service doesn't list yet stay at the top. */
function followList<Answer extends { ownerUserId: string | null }>(
  builder: ActionReducerMapBuilder<YourLibraryState>,
  load: LoadOperation<Answer, void>,
  list: 'myStations' | 'myPlaylists' | 'mySchedules',
  readList: (answer: Answer) => LibraryItem[],
) {
  followLoad(builder, load, list, {
    flag: `${list}Loading`,
    isShown: isListShown(list),
    // For example, newItems holds the stations x and y, and the answer lists y and z. Then y
    // leaves newItems and the list becomes x, y, z. New items of the other kinds stay in newItems,
    // but don't get into this list.
    fulfilled(state, { payload }) {
      const listed = readList(payload);
      const ids = new Set(listed.map(({ id }) => id));
      const newItems = current(state.newItems).filter(({ id }) => !ids.has(id));
      const items = [...newItems.filter(item => listOf(item) === list), ...listed];
      // current turns the drafts into plain objects, so that reuseEqual compares and keeps real
      // records instead of Immer's proxies.
      Object.assign(state, { newItems, [list]: reuseEqual(current(state[list]), items) });
      // An answer without an owner keeps the one already known.
      state.ownerUserId = payload.ownerUserId ?? state.ownerUserId;
      // Must only be set after a success: takeIntoLibrary skips its own load when this is true,
      // and would add a second copy of an item that was never listed.
      state.hasLoaded[list] = true;
    },
  });
}

export const yourLibrarySlice = createSlice({
  name: 'yourLibrary',
  initialState,
  reducers: {
    setFilter(state, { payload }: Filter) {
      state.filter = payload.filter;
    },
    setSearch(state, { payload }: Search) {
      state.search = payload.search;
    },
    setView(state, { payload }: View) {
      state.view = payload.view;
    },
    setOrderBy(state, { payload }: OrderBy) {
      state.orderBy = payload.orderBy;
    },
    setOrderDirection(state, { payload }: Direction) {
      state.orderDirection = payload.orderDirection;
    },
    setPageFilter(state, { payload }: Filter) {
      state.pageFilter = payload.filter;
    },
    setPageSearch(state, { payload }: Search) {
      state.pageSearch = payload.search;
    },
    setPageView(state, { payload }: View) {
      state.pageView = payload.view;
    },
    setPageOrderBy(state, { payload }: OrderBy) {
      state.pageOrderBy = payload.orderBy;
    },
    setPageOrderDirection(state, { payload }: Direction) {
      state.pageOrderDirection = payload.orderDirection;
    },
    // Returns a new state and leaves the draft alone, because Immer doesn't allow a reducer to do
    // both. The lists and the settings outside the page carry over.
    resetPageFilters: state => ({ ...state, ...initialPage }),
  },
  extraReducers(builder) {
    followList(builder, fetchMyStations, 'myStations', ({ stations }) => stations);
    followList(builder, fetchMyPlaylists, 'myPlaylists', ({ playlists }) => playlists);
    followList(builder, fetchMySchedules, 'mySchedules', ({ schedules }) => schedules);
    // Shared playlists aren't merged with newItems, because listOf only leads to the three own
    // lists.
    followLoad(builder, fetchMySharedPlaylists, 'mySharedPlaylists', {
      fulfilled(state, { payload }) {
        state.mySharedPlaylists = reuseEqual(current(state.mySharedPlaylists), payload.playlists);
        state.ownerUserId = payload.ownerUserId ?? state.ownerUserId;
      },
    });
    followLoad(builder, fetchSyncablePlaylists, 'syncablePlaylists', {
      flag: 'syncablePlaylistsLoading',
      fulfilled(state, { payload }) {
        state.syncablePlaylists = payload;
      },
    });
    // After a failed creation the event comes without an item, and then this reducer changes
    // nothing.
    builder.addCase(contentCreated, (state, { payload: { item } }) => {
      // A reload may have added the item before the response of the create request.
      if (!item?.id || state[listOf(item)].some(({ id }) => id === item.id)) return;
      // The list shows the item now, and newItems puts it back if a load answers without it.
      state.newItems.push(item);
      const list = listOf(item);
      Object.assign(state, { [list]: [item, ...state[list]] });
    });
    builder.addCase(mediaEdited, (state, { payload: { type, id, changes } }) => {
      // If no item has this id, the changes go to a throwaway object and the state stays the same.
      const items: LibraryItem[] = state[LISTS[type]];
      Object.assign(items.find(item => item.id === id) ?? {}, changes);
    });
    builder.addCase(itemGone, (state, { payload: { id } }) => {
      // Without newItems here, the next load would put the deleted item back at the top.
      for (const list of ['newItems', ...Object.values(LISTS)] as const)
        Object.assign(state, { [list]: state[list].filter(item => item.id !== id) });
    });
    // Also updates the library's record, which the player uses after the playlist's page was closed.
    builder.addCase(playlistActions.updatePlaylist, (state, { payload: { playlist } }) => {
      if (playlist.type !== 'PLAYLIST') return;
      // The combined array is new, but its elements are still drafts, so a change to the found
      // record reaches the state. An own playlist is found before a shared one.
      const held = [...state.myPlaylists, ...state.mySharedPlaylists].find(({ id }) => id === playlist.id);
      if (!held) return;
      const { shuffle, skipExplicit } = playlist;
      const tracks = reuseEqual(current(held.tracks), playlist.tracks);
      Object.assign(held, { tracks, shuffle, skipExplicit });
    });
  },
});

export const yourLibraryActions = {
  ...yourLibrarySlice.actions,
  fetchMyStations,
  fetchMyPlaylists,
  fetchMySharedPlaylists,
  fetchMySchedules,
  fetchSyncablePlaylists,
};
