/*
 * Changes which stations, playlists and schedules zones may play. Changes of one zone pass through
 * `changeList`, which turns added and removed ids into a whole new list. Changes of many zones
 * pass through `changeAll`, which takes a function that builds the patch of each zone. Both end in
 * `changeZone`, so the patch is built from a freshly loaded zone and not from the copy in the
 * store. The exported thunks only choose the list, the ids or the zones.
 */
import { selectIsBrandAdmin } from '../auth/authSelectors';
import { inThisSession } from '../auth/inThisSession';
import { fetchMyLibrary, type MyLibrary } from '../library/libraryOperations';
import { MEDIA_KINDS, ZONE_LISTS } from '../mediaKinds';
import { followProgress } from '../requests/progress';
import { settleAll } from '../requests/settleAll';
import { isServiceOut, waitForRetry } from '../service/outages';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import type { AppThunk } from '../store/storeTypes';
import { changeZone } from './changeZone';
import { buildAuthorizationPatch, buildMissingAuthorizationsPatch, findUnoffered } from './zoneRules';
import { authorizationRefused, authorizationStarted } from './zonesActions';
import { fetchUserZones } from './zonesOperations';
import { selectZone, selectZones } from './zonesSelectors';
import type { AuthorizedList, AuthorizedMediaType, Zone, ZonePatch } from './zoneTypes';

/** Shows the item as allowed at once, and removes it again if the request fails. */
const authorize =
  (zoneId: string, type: AuthorizedMediaType, id: string): AppThunk<Promise<void>> =>
  async dispatch => {
    // Both actions below get this same object, so a refusal takes back exactly what was shown.
    const authorization = { zoneId, list: MEDIA_KINDS[type].zoneList, id };
    dispatch(authorizationStarted(authorization));
    try {
      await dispatch(changeList(zoneId, authorization.list, { added: [id] }));
    } catch (error) {
      dispatch(authorizationRefused(authorization));
      // Thrown again so that the calling thunk is rejected, too.
      throw error;
    }
  };

/**
 * Unlike `authorize`, this shows nothing in advance, so a failure leaves nothing to undo. The zone
 * and item ids are returned for the thunk's fulfilled action.
 */
const withdraw =
  (zoneId: string, type: AuthorizedMediaType, id: string): AppThunk<Promise<[string, string]>> =>
  async dispatch => {
    await dispatch(changeList(zoneId, MEDIA_KINDS[type].zoneList, { removed: [id] }));
    return [zoneId, id];
  };

/** Only applies the user's changes, because others may have changed the list meanwhile. */
const replaceList =
  (zoneId: string, list: AuthorizedList, ids: string[]): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    // With a and b shown and b and c chosen, c is added and a is removed. If the service meanwhile
    // has a, b and d, then b, d and c are saved, so the foreign d survives. If the store doesn't
    // know the list, nothing is removed and all chosen ids are added.
    const shown = selectZone(getState(), zoneId)?.[list] ?? [];
    const added = ids.filter(id => !shown.includes(id));
    const removed = shown.filter(id => !ids.includes(id));
    await dispatch(changeList(zoneId, list, { added, removed }));
  };

type ListChange = { added?: string[]; removed?: string[] };

/**
 * Passes a function to `changeZone`, because a list may only be built from the zone as just
 * loaded. Changes of the same zone therefore wait for each other.
 */
const changeList = (zoneId: string, list: AuthorizedList, { added = [], removed = [] }: ListChange) =>
  changeZone(zoneId, zone => {
    // An empty list passes the check below, only a missing one throws. Otherwise the service would
    // get the added ids as the whole list, and the zone would lose the rest.
    const kept = zone[list]?.filter(id => !removed.includes(id));
    if (!kept) throw new Error(`Nobody knows the ${list} of this zone`);
    // The set drops ids that are already allowed. An id that is both removed and added stays
    // allowed, because additions come last.
    return { [list]: [...new Set([...kept, ...added])] };
  });

/**
 * A thunk takes a single argument, so the zone id travels in one object with the ids of the media.
 */
type OnZone<T> = { zoneId: string } & T;
type StationOnZone = OnZone<{ stationId: string }>;
type PlaylistOnZone = OnZone<{ playlistId: string }>;
type ScheduleOnZone = OnZone<{ scheduleId: string }>;

export const addAuthorizedStation = createAppAsyncThunk(
  'zones/addAuthorizedStation',
  ({ zoneId, stationId }: StationOnZone, { dispatch }) => dispatch(authorize(zoneId, 'station', stationId)),
);
export const addAuthorizedPlaylist = createAppAsyncThunk(
  'zones/addAuthorizedPlaylist',
  ({ zoneId, playlistId }: PlaylistOnZone, { dispatch }) =>
    dispatch(authorize(zoneId, 'playlist', playlistId)),
);
export const addAuthorizedSchedule = createAppAsyncThunk(
  'zones/addAuthorizedSchedule',
  ({ zoneId, scheduleId }: ScheduleOnZone, { dispatch }) =>
    dispatch(authorize(zoneId, 'schedule', scheduleId)),
);

export const removeAuthorizedStation = createAppAsyncThunk(
  'zones/removeAuthorizedStation',
  ({ zoneId, stationId }: StationOnZone, { dispatch }) => dispatch(withdraw(zoneId, 'station', stationId)),
);
export const removeAuthorizedPlaylist = createAppAsyncThunk(
  'zones/removeAuthorizedPlaylist',
  ({ zoneId, playlistId }: PlaylistOnZone, { dispatch }) =>
    dispatch(withdraw(zoneId, 'playlist', playlistId)),
);
export const removeAuthorizedSchedule = createAppAsyncThunk(
  'zones/removeAuthorizedSchedule',
  ({ zoneId, scheduleId }: ScheduleOnZone, { dispatch }) =>
    dispatch(withdraw(zoneId, 'schedule', scheduleId)),
);

export const updateAuthorizedStations = createAppAsyncThunk(
  'zones/updateAuthorizedStations',
  ({ zoneId, stationIds }: OnZone<{ stationIds: string[] }>, { dispatch }) =>
    dispatch(replaceList(zoneId, 'authorizedStations', stationIds)),
);
export const updateAuthorizedPlaylists = createAppAsyncThunk(
  'zones/updateAuthorizedPlaylists',
  ({ zoneId, playlistIds }: OnZone<{ playlistIds: string[] }>, { dispatch }) =>
    dispatch(replaceList(zoneId, 'authorizedPlaylists', playlistIds)),
);
export const updateAuthorizedSchedules = createAppAsyncThunk(
  'zones/updateAuthorizedSchedules',
  ({ zoneId, scheduleIds }: OnZone<{ scheduleIds: string[] }>, { dispatch }) =>
    dispatch(replaceList(zoneId, 'authorizedSchedules', scheduleIds)),
);

/** Retries while the service is unavailable. Rejects if it has refused the change of a zone. */
const changeAll =
  (
    zones: readonly Zone[],
    build: (zone: Zone) => ZonePatch | null,
    signal?: AbortSignal,
    tries = 0,
  ): AppThunk<Promise<void>> =>
  async dispatch => {
    // The signal is checked as each zone's turn starts: changes already under way are completed.
    // Skipped zones resolve to null, so they count neither as failures nor as zones to retry.
    const outcomes = await settleAll(zones, async ({ id }) =>
      signal?.aborted ? null : dispatch(changeZone(id, build)),
    );
    // Keeps one entry per zone, with null for success, because the next line matches failures to
    // zones by position.
    const failures = outcomes.map(outcome => (outcome.status === 'rejected' ? outcome.reason : null));
    const left = zones.filter((_, at) => isServiceOut(failures[at]));
    if (left.length > 0) {
      await inThisSession(waitForRetry(tries));
      // Only the zones that met an outage are tried again. Suppose A is saved, B meets an outage
      // and C is refused: B is retried alone, and C's error is thrown after that. After an abort,
      // the next round sends nothing and so ends the recursion.
      await dispatch(changeAll(left, build, signal, tries + 1));
    }
    // Comes last so that one refused zone doesn't keep the others from being retried. If several
    // were refused, only the first error is thrown.
    const refusal = failures.find(error => error && !isServiceOut(error));
    if (refusal) throw refusal;
  };

/** Allows new content on all zones of a brand admin, or on the current zone of another user. */
export const authorizeContentInAllZones = createAppAsyncThunk(
  'zones/authorizeContentInAllZones',
  async (
    { type, contentId }: { type: AuthorizedMediaType; contentId: string },
    { dispatch, getState, signal },
  ) => {
    const { zones, currentZone } = getState().zones;
    // Without a current zone, no id matches and nothing is changed for such a user.
    const managed = selectIsBrandAdmin(getState()) ? zones : zones.filter(({ id }) => id === currentZone?.id);
    // Runs once per zone, on the freshly loaded zone. Where it returns null, nothing is saved.
    const build = (zone: Zone) => buildAuthorizationPatch(zone, type, contentId);
    // If the tab is closed too early, the remaining zones never get the item. So the browser asks first.
    await followProgress(`offer of ${contentId}`, managed.length, () =>
      dispatch(changeAll(managed, build, signal)),
    );
  },
);

/**
 * Allows new items of the library on a brand admin's zones. An item isn't new if at least one zone may play it: then
 * the brand admin has already chosen its zones.
 */
export const syncBrandAdminZoneAuthorizations = createAppAsyncThunk(
  'zones/syncBrandAdminZoneAuthorizations',
  async (loaded: MyLibrary | undefined, { dispatch, getState }) => {
    if (!selectIsBrandAdmin(getState())) return;
    // `unwrap` throws if the zones can't be loaded, so the sync stops here and doesn't mistake the
    // failure for an account without zones.
    if (selectZones(getState()).length === 0) await dispatch(fetchUserZones()).unwrap();
    // Read again, because the state from before the request doesn't contain the loaded zones.
    const zones = selectZones(getState());
    // An item is new if no zone allows it, so the lists of all zones are needed.
    if (zones.some(zone => ZONE_LISTS.some(list => !zone[list]))) return;
    const library = loaded ?? (await dispatch(fetchMyLibrary()));
    const ids = {
      stations: library.stations.map(({ id }) => id),
      playlists: library.playlists.map(({ id }) => id),
      schedules: library.schedules.map(({ id }) => id),
    };
    // Determined once, before any zone is changed. If it were computed again for each zone, an
    // item saved in the first zone would no longer look new to the second. Example: the library
    // has stations s1 and s2, and only zone A allows s1. Then A is offered s2, while zone B with
    // its empty list is offered both.
    const unoffered = findUnoffered(zones, ids);
    // A zone with an empty list gets the whole library.
    const build = (zone: Zone) =>
      buildMissingAuthorizationsPatch(zone, {
        stations: zone.authorizedStations?.length ? unoffered.stations : ids.stations,
        playlists: zone.authorizedPlaylists?.length ? unoffered.playlists : ids.playlists,
        schedules: zone.authorizedSchedules?.length ? unoffered.schedules : ids.schedules,
      });
    // Zones whose patch is null are dropped, so the progress only counts zones that lack
    // something. `changeZone` calls `build` again with the loaded zone.
    const lacking = zones.filter(build);
    await followProgress('offer of the library', lacking.length, () => dispatch(changeAll(lacking, build)));
  },
);
