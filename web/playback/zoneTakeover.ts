import { logError } from '../core/log';
import type { AppThunk } from '../core/storeTypes';
import { getZoneDeviceCapabilities } from '../core/zones/deviceCapabilities';
import { hasLiveDeviceStatus, isDevicePlayingState, isDeviceStatusOnline } from '../core/zones/deviceRules';
import { fetchDeviceStatus } from '../core/zones/deviceStatus';
import { trackFromDevicePlaying } from '../core/zones/deviceTracks';
import { isStreamingDeviceZone } from '../core/zones/zoneRules';
import type { DeviceStatus, Zone } from '../core/zones/zoneTypes';
import { readDevicePosition } from './devicePosition';
import { fetchBatch } from './nextBatch';
import { isPlayingOffline } from './offlineContext';
import { setRemoteDeviceOnline, setRemoteLiveProgress, syncCurrentTrackFromZone } from './playerChanges';
import { beginTurn, createPlayerOperation, type PlayerApi } from './playerOperation';
import type { QueuedTrack, ZoneTakeover } from './playerTypes';
import { isShuffledPlaylistContext } from './playlistContext';
import { beginQueueBy } from './queueOperations';
import { distinctTracks, toQueued } from './queuedTracks';
import { buildShuffledQueue } from './shuffleCycle';

/** Only a live status says how far the track is, and whether it plays. */
async function showLiveDevice(zone: Zone, { dispatch, assertWanted }: PlayerApi) {
  let isLive = false;
  if (getZoneDeviceCapabilities(zone)?.liveStatus) {
    try {
      const status = await fetchDeviceStatus(zone.id);
      assertWanted();
      isLive = hasLiveDeviceStatus(status);
      if (isLive) dispatch(takeOverStatus(status));
    } catch (error) {
      logError('Failed to fetch device status on init:', error);
    }
  }
  assertWanted();
  if (!isLive) dispatch(setRemoteLiveProgress(false));
}

const takeOverStatus =
  (status: DeviceStatus): AppThunk =>
  dispatch => {
    const isOnline = isDeviceStatusOnline(status);
    const { position, volume } = readDevicePosition(status.playing);
    dispatch(setRemoteLiveProgress(true));
    dispatch(setRemoteDeviceOnline(isOnline));
    dispatch(
      syncCurrentTrackFromZone({
        current: trackFromDevicePlaying(status.playing),
        playing: isOnline && isDevicePlayingState(status.state),
        currentTime: position,
        volume,
      }),
    );
  };

/** Gives the queue; null when the service could not be asked. */
export const takeOverZone = createPlayerOperation(
  'initializePlayerFromZone',
  async ({ zone, current }: ZoneTakeover, api): Promise<QueuedTrack[] | null> => {
    const { getState, dispatch, assertWanted } = api;
    if (isPlayingOffline()) return null;
    if (isStreamingDeviceZone(zone)) {
      await showLiveDevice(zone, api);
      return [];
    }
    const { mediaToPlay: context } = zone;
    if (!context) throw new Error('The zone has nothing to play');
    const batch = await fetchBatch(getState(), { zone, context, reject: current ? [current.id] : undefined });
    assertWanted();
    if (!batch || !isShuffledPlaylistContext(getState(), context)) {
      return batch && context.type === 'playlist' ? distinctTracks(batch) : batch;
    }
    const others = batch.filter(({ id }) => id !== current?.id);
    return dispatch(buildShuffledQueue(current ? [current] : [], others, true)).map(toQueued);
  },
);

/** Shows what the zone plays, ready to go on; the page itself starts nothing. */
export const initializePlayerFromZone =
  (zone: Zone): AppThunk<Promise<unknown>> =>
  dispatch => {
    const track = trackFromDevicePlaying(zone.playing);
    const run = dispatch(takeOverZone({ zone, current: track && toQueued(track) }));
    void dispatch(beginQueueBy(run));
    return beginTurn(run);
  };
