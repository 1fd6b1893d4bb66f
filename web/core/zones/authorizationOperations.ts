import { selectIsBrandAdmin } from '../auth/authSelectors';
import { createAppAsyncThunk } from '../createAppAsyncThunk';
import { inOrder } from '../inOrder';
import { fetchMyLibrary } from '../library/libraryOperations';
import type { AppThunk } from '../storeTypes';
import { AUTHORIZED_LISTS, buildAuthorizationPatch, buildMissingAuthorizationsPatch } from './zoneRules';
import type { AuthorizedList, AuthorizedMediaType, Zone, ZonePatch } from './zoneTypes';
import { authorizationRefused, authorizationWished, zoneSaved } from './zonesActions';
import { zonesApi } from './zonesApi';
import { fetchUserZones } from './zonesOperations';
import { selectSavedZone, selectZones } from './zonesSelectors';

/**
 * The service takes whole lists only, so the edits of one zone take turns, each from what the one
 * before it left. Resolves to whether there was anything to change.
 */
const editLists =
  (zoneId: string, build: (zone: Zone) => ZonePatch | null): AppThunk<Promise<boolean>> =>
  (dispatch, getState) =>
    inOrder(`authorizations of ${zoneId}`, async () => {
      const zone = selectSavedZone(getState(), zoneId);
      if (!zone) throw new Error('This zone is not there any more');
      const patch = build(zone);
      if (!patch || Object.keys(patch).length === 0) return false;
      await zonesApi.editZone(zoneId, patch);
      dispatch(zoneSaved({ zoneId, patch }));
      return true;
    });

/** Shows the item as allowed at once and takes that back when the service refuses. */
const authorize =
  (zoneId: string, type: AuthorizedMediaType, id: string): AppThunk<Promise<void>> =>
  async dispatch => {
    const list = AUTHORIZED_LISTS[type];
    const wish = { zoneId, list, id };
    dispatch(authorizationWished(wish));
    try {
      await dispatch(editLists(zoneId, zone => ({ [list]: [...new Set([...(zone[list] ?? []), id])] })));
    } catch (error) {
      dispatch(authorizationRefused(wish));
      throw error;
    }
    void dispatch(fetchUserZones());
  };

const withdraw =
  (zoneId: string, type: AuthorizedMediaType, id: string): AppThunk<Promise<[string, string]>> =>
  async dispatch => {
    const list = AUTHORIZED_LISTS[type];
    await dispatch(editLists(zoneId, zone => ({ [list]: zone[list]?.filter(held => held !== id) ?? [] })));
    return [zoneId, id];
  };

const replaceList =
  (zoneId: string, list: AuthorizedList, ids: string[]): AppThunk<Promise<void>> =>
  async dispatch => {
    await dispatch(editLists(zoneId, () => ({ [list]: ids })));
    void dispatch(fetchUserZones());
  };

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

/** Edits all these zones at the same time; reloads them when any had to change. */
const editZones =
  (zones: Zone[], build: (zone: Zone) => ZonePatch | null): AppThunk<Promise<void>> =>
  async dispatch => {
    const changes = await Promise.all(zones.map(({ id }) => dispatch(editLists(id, build))));
    if (changes.includes(true)) void dispatch(fetchUserZones());
  };

/** New content may be played where its creator expects it: brand admins manage all zones. */
export const authorizeContentInAllZones = createAppAsyncThunk(
  'zones/authorizeContentInAllZones',
  async ({ type, contentId }: { type: AuthorizedMediaType; contentId: string }, { dispatch, getState }) => {
    const { zones, currentZone } = getState().zones;
    const isEverywhere = selectIsBrandAdmin(getState());
    await dispatch(
      editZones(
        zones.filter(({ id }) => isEverywhere || id === currentZone?.id),
        zone => buildAuthorizationPatch(zone, type, contentId),
      ),
    );
  },
);

/** A brand admin's zones may play everything in the library. */
export const syncBrandAdminZoneAuthorizations = createAppAsyncThunk(
  'zones/syncBrandAdminZoneAuthorizations',
  async (_: void, { dispatch, getState }) => {
    if (!selectIsBrandAdmin(getState())) return;
    if (selectZones(getState()).length === 0) await dispatch(fetchUserZones()).unwrap();
    const zones = selectZones(getState());
    if (zones.length === 0) return;
    const library = await dispatch(fetchMyLibrary());
    const ids = {
      stations: library.stations.map(({ id }) => id),
      playlists: library.playlists.map(({ id }) => id),
      schedules: library.schedules.map(({ id }) => id),
    };
    await dispatch(editZones(zones, zone => buildMissingAuthorizationsPatch(zone, ids)));
  },
);
