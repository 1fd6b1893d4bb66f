import { logError } from '../core/log';
import type { AppThunk } from '../core/storeTypes';
import { getZoneDeviceCapabilities } from '../core/zones/deviceCapabilities';
import { hasLiveDeviceStatus, isDevicePlayingState, isDeviceStatusOnline } from '../core/zones/deviceRules';
import { fetchDeviceStatus } from '../core/zones/deviceStatus';
import { trackFromDevicePlaying } from '../core/zones/deviceTracks';
import { isStreamingDeviceZone } from '../core/zones/zoneRules';
import type { Zone } from '../core/zones/zoneTypes';
import { readDevicePosition } from './devicePosition';
import { fetchBatch } from './nextBatch';
import { isPlayingOffline } from './offlineContext';
import { setRemoteDeviceOnline, setRemoteLiveProgress } from './playerChanges';
import { beginTurn, createPlayerOperation, type PlayerApi } from './playerOperation';
import type { ZoneTakeover } from './playerTypes';
import { isShuffledPlaylistContext } from './playlistContext';
import { distinctTracks, toQueued } from './queuedTracks';
import { buildShuffledQueue } from './shuffleCycle';

/** Only a live status says how far the track is; null when the device gives none. */
async function readLiveDevice(zone: Zone, { dispatch, assertWanted }: PlayerApi) {
  if (!getZoneDeviceCapabilities(zone)?.liveStatus) return null;
  try {
    const status = await fetchDeviceStatus(zone.id);
    assertWanted();
    if (!hasLiveDeviceStatus(status)) return null;
    const isOnline = isDeviceStatusOnline(status);
    dispatch(setRemoteLiveProgress(true));
    dispatch(setRemoteDeviceOnline(isOnline));
    const { position, volume } = readDevicePosition(status.playing);
    return {
      current: trackFromDevicePlaying(status.playing),
      isStreaming: isOnline && isDevicePlayingState(status.state),
      currentTime: position,
      volume,
    };
  } catch (error) {
    logError('Failed to fetch device status on init:', error);
    return null;
  }
}

export const takeOverZone = createPlayerOperation(
  'initializePlayerFromZone',
  async (zone: Zone, api): Promise<ZoneTakeover> => {
    const { getState, dispatch, assertWanted } = api;
    const { mediaToPlay, playing, isStreaming } = zone;
    const context = mediaToPlay ?? null;
    const track = trackFromDevicePlaying(playing);
    const current = track && toQueued(track);
    const state = { context, current, queue: [], isStreaming };
    if (isPlayingOffline()) return state;
    if (isStreamingDeviceZone(zone)) {
      const live = await readLiveDevice(zone, api);
      assertWanted();
      if (!live) dispatch(setRemoteLiveProgress(false));
      return { ...state, ...live, current: live?.current ? toQueued(live.current) : current };
    }
    if (!context) throw new Error('The zone has nothing to play');
    const batch = await fetchBatch(getState(), { zone, context, reject: current ? [current.id] : undefined });
    assertWanted();
    if (!isShuffledPlaylistContext(getState(), context)) {
      return { ...state, queue: context.type === 'playlist' ? distinctTracks(batch) : batch };
    }
    const others = batch.filter(({ id }) => id !== current?.id);
    const queue = dispatch(buildShuffledQueue(current ? [current] : [], others, true));
    return { ...state, queue: queue.map(toQueued) };
  },
);

/** Shows what the zone plays, ready to go on; the page itself starts nothing. */
export const initializePlayerFromZone =
  (zone: Zone): AppThunk<Promise<unknown>> =>
  dispatch =>
    beginTurn(dispatch(takeOverZone(zone)));
