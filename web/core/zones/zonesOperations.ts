import { selectUserId } from '../auth/authSelectors';
import { inThisSession } from '../auth/inThisSession';
import { fetchLocations } from '../locations/locationsOperations';
import { allowGone } from '../pages/leaveIfGone';
import { startLatest } from '../requests/latest';
import { isDesktopOffline } from '../service/network';
import { withTimeout, NoResponseError } from '../service/outages';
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

/** Of two choices of a zone the later one counts, whichever is answered last. */
const startChoice = () => startLatest('current zone');

let lastAskedAt = -Infinity;

/** Lists are counted as they are asked for: one that is late must not take the place of a newer one. */
let askedLists = 0;
let shownList = 0;

/**
 * The page shows the zones of its last visit at once, so music may have been started when they arrive: that goes on. What
 * was paused stays, too, and what was chosen without a network: of the zone's own music the service names an older song.
 */
function isInUse({ player, zones: { currentZone } }: RootState, zones: Zone[]) {
  const zone = zones.find(({ id }) => id === currentZone?.id);
  if (!zone || player.remoteDeviceMode) return false;
  const { currentTrack, currentTime, mediaToPlay } = player;
  const isOwnMusic = currentTrack && !currentTrack.isSubstitute && mediaToPlay?.id === zone.mediaToPlay?.id;
  const isChosen = currentTime > 0 || zone.mediaAtService !== undefined;
  return player.playing || player.loading || (isOwnMusic && isChosen);
}

type ZonesReload = {
  activeZoneId?: string;
  /** Also moves the player to the active zone, unless it plays; otherwise the current zone stays. */
  shouldRefresh?: boolean;
};

type LoadedZones = [zones: Zone[], activeZone: Zone | undefined, ownerUserId: string | null];

export const fetchUserZones = createAppAsyncThunk(
  'zones/fetchUserZones',
  async (reload: ZonesReload | undefined, { dispatch, getState }): Promise<LoadedZones> => {
    const { activeZoneId, shouldRefresh } = reload ?? {};
    const ownerUserId = selectUserId(getState());
    const isLatestChoice = shouldRefresh ? startChoice() : () => false;
    // Zones that a device plays wait for its record, too.
    void dispatch(fetchStreamingDevices());
    lastAskedAt = performance.now();
    const list = (askedLists += 1);
    // The service marks zones that fell silent when it is asked to.
    const answer = await inThisSession(zonesApi.getMyZones({ isZoneNewlyInactive: true }));
    if (list > shownList) {
      shownList = list;
      dispatch(setZones(answer));
    }
    const zones = selectZones(getState());
    const { currentZone } = getState().zones;
    const isCurrentThere = zones.some(({ id }) => id === currentZone?.id);
    const isCurrentGone = currentZone !== null && !isCurrentThere;
    // The account may still name a zone that was deleted.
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

/** After adding or removing a zone, location or device: reloads now, and again when the service's list is current. */
export const reloadChangedZones = (): AppThunk<Promise<unknown>> => dispatch => {
  dispatch(zonesChanged());
  return dispatch(fetchUserZones());
};

const FRESH_MS = 20_000;

/** Reloads the zones unless they were requested in the last 20 s. */
export const reloadStaleZones = (): AppThunk => dispatch => {
  if (performance.now() - lastAskedAt > FRESH_MS) void dispatch(fetchUserZones());
};

/** The player stands for the zone of the last visit, after a sign-in for the user's first one. */
export const openUserZones = (): AppThunk<Promise<unknown>> => (dispatch, getState) => {
  const { auth, zones } = getState();
  const activeZoneId = zones.currentZone?.id ?? auth.user?.zones?.[0];
  return dispatch(fetchUserZones({ activeZoneId, shouldRefresh: true }));
};

/** Reloads if the user's list of zones has never been loaded: nothing plays without a zone. */
export const reloadMissingZones = (): AppThunk<void> => (dispatch, getState) => {
  const { auth, zones } = getState();
  if (auth.user && zones.hasFailed && !zones.ownerUserId) void dispatch(openUserZones());
};

/** The music waits for it: what the page holds of the zone serves where no answer comes. */
const readZone =
  (zone: Zone): AppThunk<Promise<Zone>> =>
  async (_, getState) => {
    try {
      if (!isDesktopOffline())
        return await withTimeout(reloadZonesOn404(zonesApi.getZone(zone.id)), TIMEOUT_MS.optional);
    } catch (error) {
      if (!(error instanceof NoResponseError)) throw error;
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

/** Ends when the chosen zone has come, or was refused: music that is pressed before is meant for it. */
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
