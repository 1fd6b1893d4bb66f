import { selectUserId } from '../auth/authSelectors';
import { inThisSession } from '../auth/inThisSession';
import { fetchLocations } from '../locations/locationsOperations';
import { allowGone } from '../pages/leaveIfGone';
import { startLatest } from '../requests/latest';
import { isDesktopOffline } from '../service/network';
import { isServiceOut, withTimeout } from '../service/outages';
import { TIMEOUT_MS } from '../service/timeouts';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { playerPort } from '../store/playerPort';
import type { RootState } from '../store/rootState';
import type { AppThunk } from '../store/storeTypes';
import { forgetDeviceStatus } from './deviceStatus';
import { listDevices } from './zoneRecords';
import { isZoneAvailableOffline } from './zoneRules';
import { currentZoneChosen, setZones, zonesChanged } from './zonesActions';
import { reloadZonesOn404, zonesApi } from './zonesApi';
import { selectZone, selectZones } from './zonesSelectors';
import type { Zone } from './zoneTypes';

/** If the user chooses two zones, the second one counts, whichever request ends last. */
const startChoice = () => startLatest('current zone');

let lastAskedAt = -Infinity;

/** Numbers the requests for the list of zones: an older response must not replace a newer one. */
let askedLists = 0;
let shownList = 0;

/**
 * Whether a reload of the zones must not change the player: music plays, a track is paused, or the user has chosen
 * media offline. Users can do all this before the first response, because the persisted zones are shown at once.
 */
function isInUse({ player, zones: { currentZone } }: RootState, zones: Zone[]) {
  const zone = zones.find(({ id }) => id === currentZone?.id);
  if (!zone || player.remoteDeviceMode) return false;
  const { currentTrack, currentTime, mediaToPlay } = player;
  // A list of tracks has no `mediaToPlay`.
  const isOwnMusic =
    currentTrack && !currentTrack.isSubstitute && (!mediaToPlay || mediaToPlay.id === zone.mediaToPlay?.id);
  const isChosen = currentTime > 0 || zone.mediaAtService !== undefined;
  return player.playing || player.loading || (isOwnMusic && isChosen);
}

type ZonesReload = {
  activeZoneId?: string;
  /**
   * Switches to the zone with `activeZoneId`, or else to the one that is `active`, unless the player is in use. Without
   * this option, the current zone only changes if it was deleted.
   */
  shouldRefresh?: boolean;
};

type LoadedZones = [zones: Zone[], activeZone: Zone | undefined, ownerUserId: string | null];

export const fetchUserZones = createAppAsyncThunk(
  'zones/fetchUserZones',
  async (reload: ZonesReload | undefined, { dispatch, getState }): Promise<LoadedZones> => {
    const { activeZoneId, shouldRefresh } = reload ?? {};
    const ownerUserId = selectUserId(getState());
    const isLatestChoice = shouldRefresh ? startChoice() : () => false;
    // `getMyZones` needs the devices, too, and shares this request.
    void dispatch(fetchStreamingDevices());
    lastAskedAt = performance.now();
    const list = (askedLists += 1);
    // With this parameter the service marks zones that have recently stopped playing.
    const answer = await inThisSession(zonesApi.getMyZones({ isZoneNewlyInactive: true }));
    if (list > shownList) {
      shownList = list;
      dispatch(setZones(answer));
    }
    const zones = selectZones(getState());
    const { currentZone } = getState().zones;
    const isCurrentThere = zones.some(({ id }) => id === currentZone?.id);
    const isCurrentGone = currentZone !== null && !isCurrentThere;
    // `activeZoneId` may belong to a deleted zone.
    const activeZone =
      zones.find(({ id }) => id === activeZoneId) ??
      (activeZoneId && isCurrentThere ? undefined : zones.find(({ active }) => active));
    void dispatch(fetchLocations());
    if (activeZone && (isCurrentGone || isLatestChoice()) && !isInUse(getState(), zones)) {
      dispatch(currentZoneChosen(activeZone));
      playerPort.initializePlayerFromZone(activeZone);
    }
    return [zones, activeZone, ownerUserId];
  },
);

/**
 * Call this after adding or removing a zone, location or device. Reloads the zones now, and again when the service's
 * list is up to date.
 */
export const reloadChangedZones = (): AppThunk<Promise<unknown>> => dispatch => {
  dispatch(zonesChanged());
  return dispatch(fetchUserZones());
};

const FRESH_MS = 20_000;

/** Reloads the zones unless they were requested in the last 20 s. */
export const reloadStaleZones = (): AppThunk => dispatch => {
  if (performance.now() - lastAskedAt > FRESH_MS) void dispatch(fetchUserZones());
};

/**
 * Loads the zones, and returns to the one that was left because of an outage. Without one, the current zone of the last
 * visit stays; after a sign-in, the user's first zone becomes the current one.
 */
export const openUserZones = (): AppThunk<Promise<unknown>> => (dispatch, getState) => {
  const { auth, zones } = getState();
  const activeZoneId = zones.leftZoneId ?? zones.currentZone?.id ?? auth.user?.zones?.[0];
  return dispatch(fetchUserZones({ activeZoneId, shouldRefresh: true }));
};

/**
 * Reloads the zones if the last request for them has failed, and the player has no zone yet. It gets its zone from the
 * response, even if zones were persisted.
 */
export const reloadMissingZones = (): AppThunk<void> => (dispatch, getState) => {
  const { auth, player, zones } = getState();
  if (auth.user && zones.hasFailed && !player.zoneId) void dispatch(openUserZones());
};

/** Reloads a zone. The music waits for the result, so without a timely response this resolves to the known record. */
const readZone =
  (zone: Zone): AppThunk<Promise<Zone>> =>
  async (_, getState) => {
    try {
      if (!isDesktopOffline())
        return await withTimeout(reloadZonesOn404(zonesApi.getZone(zone.id)), TIMEOUT_MS.optional);
    } catch (error) {
      if (!isServiceOut(error)) throw error;
    }
    return selectZone(getState(), zone.id) ?? zone;
  };

const chooseZone =
  (zone: Zone): AppThunk<Promise<Zone>> =>
  async dispatch => {
    const isLatestChoice = startChoice();
    const chosen = await inThisSession(dispatch(readZone(zone)));
    if (isDesktopOffline() && !isZoneAvailableOffline(chosen)) {
      throw new Error('Zone not available offline');
    }
    if (isLatestChoice()) {
      dispatch(currentZoneChosen(chosen));
      playerPort.initializePlayerFromZone(chosen);
    }
    return chosen;
  };

let pendingChoice: Promise<void> | undefined;

/**
 * Resolves when the zone that the user has chosen is loaded, or has failed to load. Music that they start meanwhile is
 * meant for this zone.
 */
export const findPendingChoice = () => pendingChoice;

export const setCurrentZone = createAppAsyncThunk('zones/setCurrentZone', (zone: Zone, { dispatch }) => {
  const choice = dispatch(chooseZone(zone));
  const end = () => {
    if (pendingChoice === pending) pendingChoice = undefined;
  };
  const pending = (pendingChoice = choice.then(end, end));
  return choice;
});

export const fetchStreamingDevices = createAppAsyncThunk('zones/fetchStreamingDevices', listDevices, {
  condition: (_, { getState }) => getState().zones.streamingDevicesStatus === 'idle',
});

export const fetchZoneById = createAppAsyncThunk('zones/fetchZoneById', (zoneId: string) =>
  inThisSession(zonesApi.getZone(zoneId)),
);

export const deleteZone = createAppAsyncThunk(
  'zones/deleteZone',
  async ({ zoneId }: { zoneId: string }, { dispatch }) => {
    await allowGone(zonesApi.deleteZone(zoneId));
    void dispatch(reloadChangedZones());
    return zoneId;
  },
);

export const linkZoneStreamingDevice = createAppAsyncThunk(
  'zones/linkZoneStreamingDevice',
  async ({ zoneId, streamingDeviceId }: { zoneId: string; streamingDeviceId: string }, { dispatch }) => {
    await zonesApi.linkStreamingDevice(zoneId, streamingDeviceId);
    forgetDeviceStatus(zoneId);
    await dispatch(reloadChangedZones());
  },
);

export const unlinkZoneStreamingDevice = createAppAsyncThunk(
  'zones/unlinkZoneStreamingDevice',
  async ({ zoneId }: { zoneId: string }, { dispatch }) => {
    await zonesApi.unlinkStreamingDevice(zoneId);
    forgetDeviceStatus(zoneId);
    await dispatch(reloadChangedZones());
  },
);
