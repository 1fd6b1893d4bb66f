/*
 * Builds the main store and the mini player's store from one set of slice reducers. The main store
 * starts with preloaded or restored state, completed with initial values. Its root reducer wraps
 * the combined reducers: before them it resets the state if the user changes, and after them it
 * mends persisted slices. Once the store exists, it is registered, connected to storage and to the
 * shared session, and only then do the effects start to listen. The mini player's store has none
 * of this, but forwards actions through its own middleware.
 */
import {
  type Action,
  combineReducers,
  configureStore,
  createListenerMiddleware,
  type Middleware,
  type Reducer,
} from '@reduxjs/toolkit';
import { alertsSlice } from '../alerts/alertsSlice';
import { userLeft, userRecognized } from '../auth/authActions';
import { startAuthEffects } from '../auth/authEffects';
import { authSlice } from '../auth/authSlice';
import { languageSlice } from '../auth/languageSlice';
import { getRecordId } from '../auth/userRules';
import { browseSlice } from '../browse/browseSlice';
import { enumsSlice } from '../enums/enumsSlice';
import { genreSlice } from '../genre/genreSlice';
import { onboardingGuideSlice } from '../guide/onboardingGuideSlice';
import { playbackHistorySlice } from '../history/playbackHistorySlice';
import { startHomeEffects } from '../home/homeEffects';
import { homeSlice } from '../home/homeSlice';
import { bannedSongsSlice } from '../library/bannedSongsSlice';
import { startLibraryEffects } from '../library/libraryEffects';
import { likedSongsSlice } from '../library/likedSongsSlice';
import { startOfflineEffects } from '../library/offlineEffects';
import { yourLibrarySlice } from '../library/yourLibrarySlice';
import { locationsSlice } from '../locations/locationsSlice';
import { editPlaylistModalSlice } from '../modals/editPlaylistModalSlice';
import { editScheduleModalSlice } from '../modals/editScheduleModalSlice';
import { editStationModalSlice } from '../modals/editStationModalSlice';
import { editZoneModalSlice } from '../modals/editZoneModalSlice';
import { missingZonesModalSlice } from '../modals/missingZonesModalSlice';
import { selectZonesModalSlice } from '../modals/selectZonesModalSlice';
import { trackReportModalSlice } from '../modals/trackReportModalSlice';
import { isMiniPlayerWindow } from '../pages/routes';
import { startPlaylistEffects } from '../playlists/playlistEffects';
import { playlistSlice } from '../playlists/playlistSlice';
import { premadeStationsSlice } from '../premades/premadeStationsSlice';
import { scheduleSlice } from '../schedules/scheduleSlice';
import { searchHistorySlice } from '../search/searchHistorySlice';
import { searchSlice } from '../search/searchSlice';
import { seasonsSlice } from '../seasons/seasonsSlice';
import { watchSharedSession } from '../service/sharedSession';
import { stationSlice } from '../stations/stationSlice';
import { uiSlice } from '../ui/uiSlice';
import { permissionsSlice } from '../users/permissionsSlice';
import { usersSlice } from '../users/usersSlice';
import { startZonesEffects } from '../zones/zonesEffects';
import { zonesSlice } from '../zones/zonesSlice';
import { setMainStore } from './mainStore';
import { miniPlayerForwarding } from './miniPlayerForwarding';
import { PERSISTED_SLICES, withInitialDefaults } from './persistedSlices';
import { restoreState } from './persistence';
import type { RootState } from './rootState';
import type { AppDispatch, AppStore, Listen } from './storeTypes';

type PlayerReducer = Reducer<RootState['player']>;

/**
 * The keys must be those of `RootState`. The player's reducer is a parameter because `core` can't
 * import `playback`.
 */
const createSliceReducers = (player: PlayerReducer) => ({
  ui: uiSlice.reducer,
  auth: authSlice.reducer,
  home: homeSlice.reducer,
  users: usersSlice.reducer,
  enums: enumsSlice.reducer,
  genre: genreSlice.reducer,
  zones: zonesSlice.reducer,
  alerts: alertsSlice.reducer,
  browse: browseSlice.reducer,
  search: searchSlice.reducer,
  player,
  station: stationSlice.reducer,
  schedule: scheduleSlice.reducer,
  playlist: playlistSlice.reducer,
  language: languageSlice.reducer,
  locations: locationsSlice.reducer,
  likedSongs: likedSongsSlice.reducer,
  permissions: permissionsSlice.reducer,
  bannedSongs: bannedSongsSlice.reducer,
  yourLibrary: yourLibrarySlice.reducer,
  searchHistory: searchHistorySlice.reducer,
  editZoneModal: editZoneModalSlice.reducer,
  premadeStations: premadeStationsSlice.reducer,
  seasons: seasonsSlice.reducer,
  onboardingGuide: onboardingGuideSlice.reducer,
  playbackHistory: playbackHistorySlice.reducer,
  trackReportModal: trackReportModalSlice.reducer,
  editPlaylistModal: editPlaylistModalSlice.reducer,
  editStationModal: editStationModalSlice.reducer,
  editScheduleModal: editScheduleModalSlice.reducer,
  missingZonesModal: missingZonesModalSlice.reducer,
  selectZonesModal: selectZonesModalSlice.reducer,
});

type SliceReducers = ReturnType<typeof createSliceReducers>;

/**
 * Callers rely on getting the same object back if nothing is missing: the root reducer takes a
 * different object as a sign that the slice was mended. The cast is needed because each slice has
 * its own state type.
 */
const complete = (reducers: SliceReducers, name: keyof RootState, slice: object | undefined) =>
  withInitialDefaults<object>(reducers[name] as Reducer<object>, slice);

/** The state that stays when the user changes. Everything else is reset. */
const keepForNextUser = ({ auth, enums, language, player, schedule, ui }: RootState): PreloadedState => ({
  enums,
  language: { language: language.language },
  schedule: { isShiftedLayout: schedule.isShiftedLayout },
  // Not `zonesCollapsed`: the zones panel opens by itself for users with several zones.
  ui: {
    libraryCollapsed: ui.libraryCollapsed,
    queueCollapsed: ui.queueCollapsed,
    detailsCollapsed: ui.detailsCollapsed,
  },
  player: {
    ...(player.pageVolume ?? {
      volume: player.volume,
      muted: player.muted,
      lastNonZeroVolume: player.lastNonZeroVolume,
    }),
    // A new number aborts the player's pending operations.
    startNumber: player.startNumber + 1,
  },
  auth: { tokenData: auth.tokenData, requesting: auth.requesting, loggingOut: auth.loggingOut },
});

/**
 * Recognizing the same user again, or the first user when `auth.user` is empty, keeps the state.
 * With "ann" in the state, a payload with the ID "bob" resets it. `userLeft` resets it in any
 * case.
 */
function isUserGone({ auth }: RootState, action: Action) {
  if (userLeft.match(action)) return true;
  return userRecognized.match(action) && auth.user && getRecordId(auth.user) !== getRecordId(action.payload);
}

/** Resets the state when the user changes, and replaces missing fields of persisted slices. */
function createRootReducer(reducers: SliceReducers): Reducer<RootState> {
  const reduce: Reducer<RootState> = combineReducers(reducers);
  return (held, action) => {
    // The reset comes before the reducers run, so the slices handle the same action on the fresh
    // state, and what they store from it isn't lost. `completeAll` fills everything that
    // `keepForNextUser` leaves out with initial values.
    const state = held && isUserGone(held, action) ? completeAll(reducers, keepForNextUser(held)) : held;
    const next = reduce(state, action);
    const mended = PERSISTED_SLICES.flatMap(name => {
      // Compares with `state`, not `held`: after a reset, `completeAll` has already completed the
      // slices. An unchanged slice was completed earlier, so most actions cost only a few
      // comparisons. If there is no state yet, every persisted slice is checked.
      if (next[name] === state?.[name]) return [];
      const slice = complete(reducers, name, next[name]);
      return slice === next[name] ? [] : [[name, slice]];
    });
    // Returns `next` itself if nothing was mended. A copy would tell subscribers of a change after
    // every action.
    return mended.length > 0 ? { ...next, ...Object.fromEntries(mended) } : next;
  };
}

// These checks of Redux Toolkit only run in development, where they take longer than the reducers.
const CHECKS = { serializableCheck: false, immutableCheck: false };

/**
 * Slices and their fields are optional, but only at these two levels: `{ ui: { queueCollapsed:
 * false } }` is enough, while an object inside a field must be whole.
 */
type PreloadedState = { [K in keyof RootState]?: Partial<RootState[K]> };

type StoreOptions = {
  /**
   * Used by both stores, each of which keeps its own player state.
   */
  playerReducer: PlayerReducer;
  /** Controls the sound. The mini player's store has none. */
  playerMiddleware?: Middleware;
  /** For tests: replaces the persisted state, and nothing is persisted afterwards. */
  preloadedState?: PreloadedState;
};

/**
 * Creates the main store and that of the mini player, and starts the effects of `core`. The returned `listen` adds more
 * effects to the main store.
 */
export function createStores({ playerReducer, playerMiddleware, preloadedState }: StoreOptions) {
  // Reducers hold no state, so both stores can share them.
  const reducers = createSliceReducers(playerReducer);
  // The mini player's window has the same local storage. Only the main window persists its state.
  const persistence = preloadedState || isMiniPlayerWindow() ? undefined : restoreState();
  // Created before the store, because its middleware is part of the store. The listeners are added
  // at the end.
  const effects = createListenerMiddleware<RootState, AppDispatch>();

  const store: AppStore = configureStore({
    reducer: createRootReducer(reducers),
    preloadedState: completeAll(reducers, preloadedState ?? persistence?.restored ?? {}),
    // Actions pass the effects' middleware, then the thunk middleware, then the player's. The
    // player's middleware therefore gets the actions that thunks dispatch, not the thunks.
    // Listeners run after the later middleware and the reducers, so they see the new state.
    middleware: getDefault =>
      getDefault(CHECKS)
        .prepend(effects.middleware)
        .concat(playerMiddleware ? [playerMiddleware] : []),
  });
  // Uses the plain combined reducers: this store starts with the initial state of the slices, and
  // is neither reset on a change of user nor mended.
  const miniPlayerStore: AppStore = configureStore({
    reducer: combineReducers(reducers),
    // The forwarding comes after the thunk middleware, so it gets plain actions.
    middleware: getDefault => getDefault(CHECKS).concat(miniPlayerForwarding),
  });

  setMainStore(store);
  persistence?.persist(store);
  // An empty object counts as preloaded state, too, so a test without any `state` isn't connected
  // to storage or the session either. The mini player's window doesn't persist, but does watch the
  // session.
  if (!preloadedState) watchSharedSession(store);
  const listen: Listen = effects.startListening;
  for (const start of [
    startAuthEffects,
    startHomeEffects,
    startLibraryEffects,
    startOfflineEffects,
    startPlaylistEffects,
    startZonesEffects,
  ]) {
    // A listener only gets actions that are dispatched after it was added, so effects miss
    // whatever was dispatched before this loop.
    start(listen);
  }
  return { store, miniPlayerStore, listen };
}

/**
 * Goes through the reducers rather than `state`: a slice that is absent gets its initial state,
 * and a stored slice that no longer has a reducer is dropped.
 */
function completeAll(reducers: SliceReducers, state: PreloadedState): RootState {
  const names = Object.keys(reducers) as (keyof RootState)[];
  return Object.fromEntries(names.map(name => [name, complete(reducers, name, state[name])])) as RootState;
}
