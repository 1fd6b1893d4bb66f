import { useEffect } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { getZoneStreamingDeviceId, isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { createDevicePoll } from './deviceSync';
import { refreshRemoteZonePlayback } from './remoteCommands';
import {
  applyRemoteCrossfade,
  setRemoteDeviceTransitioning,
  setRemoteLiveProgress,
  syncCurrentTrackFromZone,
  syncPlaybackTime,
} from '../state/playerChanges';
import { selectRemoteCapabilities } from '../state/playerSelectors';
import { createVisibilityPoller } from './visibilityPoller';
import { initializePlayerFromZone } from '../start/zoneTakeover';

const DEVODOZU_ZONE_POLL_MS = 5_000;
const DEVICE_STATUS_POLL_MS = 1_000;
const LOCAL_CLOCK_TICK_MS = 250;

/** Called when the zone gets or loses a device: then the device or this page takes over the music. */
const followDevice =
  (isRemote: boolean): AppThunk =>
  (dispatch, getState) => {
    const zone = selectCurrentZone(getState());
    const { remoteDeviceMode, currentTrack } = getState().player;
    if (zone && remoteDeviceMode !== isRemote) void dispatch(initializePlayerFromZone(zone, currentTrack));
  };

/** Called when the zone gets other media, also from another computer. The zone's device already plays them. */
const followMedia = (): AppThunk => (dispatch, getState) =>
  void dispatch(syncCurrentTrackFromZone({ mediaToPlay: selectCurrentZone(getState())?.mediaToPlay }));

/** Moves the shown position between two reports of the device. */
const advanceTime = (): AppThunk => (dispatch, getState) => {
  const { currentTime, duration } = getState().player;
  const time = Math.min(currentTime + LOCAL_CLOCK_TICK_MS / 1_000, duration);
  if (duration && time !== currentTime) dispatch(syncPlaybackTime(time));
};

/** Keeps the player's state in step with the device of the current zone. Only for one component per window. */
export function useRemoteDeviceSync(): void {
  const dispatch = useAppDispatch();
  const zoneId = useAppSelector(state => selectCurrentZone(state)?.id);
  const deviceId = useAppSelector(state => getZoneStreamingDeviceId(selectCurrentZone(state)));
  const mediaId = useAppSelector(state => selectCurrentZone(state)?.mediaToPlay?.id);
  const isRemote = useAppSelector(state => isStreamingDeviceZone(selectCurrentZone(state)));
  const hasLiveStatus = useAppSelector(state => selectRemoteCapabilities(state)?.liveStatus ?? false);
  const isTicking = useAppSelector(({ player }) => player.playing && !player.remoteDeviceTransitioning);

  useEffect(() => {
    dispatch(followDevice(isRemote));
  }, [dispatch, isRemote]);

  useEffect(() => {
    if (isRemote) dispatch(followMedia());
  }, [dispatch, isRemote, zoneId, mediaId]);

  useEffect(() => {
    dispatch(setRemoteLiveProgress(hasLiveStatus));
    dispatch(setRemoteDeviceTransitioning(false));
    dispatch(applyRemoteCrossfade(null));
  }, [dispatch, zoneId, hasLiveStatus]);

  // Polling ends if the service doesn't know the device, and starts again when `deviceId` changes.
  useEffect(() => {
    if (!isRemote || !zoneId) return;
    const poll = hasLiveStatus ? createDevicePoll(zoneId) : () => refreshRemoteZonePlayback(zoneId);
    const interval = hasLiveStatus ? DEVICE_STATUS_POLL_MS : DEVODOZU_ZONE_POLL_MS;
    return createVisibilityPoller(isActive => dispatch(poll(isActive)), interval);
  }, [dispatch, isRemote, zoneId, deviceId, hasLiveStatus]);

  useEffect(() => {
    if (!isRemote || !hasLiveStatus || !isTicking) return;
    const timer = setInterval(() => dispatch(advanceTime()), LOCAL_CLOCK_TICK_MS);
    return () => clearInterval(timer);
  }, [dispatch, isRemote, hasLiveStatus, isTicking]);
}
