import { isEqual } from '../../core/store/reuseEqual';
import type { AppThunk } from '../../core/store/storeTypes';
import {
  hasLiveDeviceStatus,
  isDevicePlayingState,
  isDeviceStatusOnline,
  isDeviceTransitioningState,
  readDeviceState,
  toRemoteCrossfade,
} from '../../core/zones/deviceRules';
import {
  fetchDeviceStatus,
  isDeviceUnreachable,
  isTerminalDeviceStatusError,
} from '../../core/zones/deviceStatus';
import { trackFromDevicePlaying } from '../../core/zones/deviceTracks';
import type { DeviceStatus } from '../../core/zones/zoneTypes';
import { readDevicePosition } from './devicePosition';
import {
  applyRemoteCrossfade,
  setRemoteDeviceOnlineForZone,
  setRemoteDeviceTransitioning,
  setRemoteLiveProgress,
  syncCurrentTrackFromZone,
  updatePlayingStatus,
} from '../state/playerChanges';
import { syncZoneMedia } from '../start/zoneContext';
import { dropStaleReport } from './commandGuard';
import { refreshRemoteZonePlayback } from './remoteCommands';

// The player's state mirrors what the current zone's device does.

/**
 * A reported position is ignored if it differs by less than this from the last applied one. Between two reports, the
 * page moves the position itself.
 */
const MIN_POSITION_JUMP_S = 0.4;

const toPercent = (volume = 0) => Math.round(volume * 100);

type Poll = (isActive: () => boolean) => AppThunk<Promise<unknown>>;

const syncCrossfade =
  (status: DeviceStatus): AppThunk =>
  (dispatch, getState) => {
    const reported = toRemoteCrossfade(status.crossfade);
    const isAsShown = isEqual(reported, getState().player.remoteCrossfade);
    const crossfade = dropStaleReport('crossfade', reported, isAsShown);
    if (crossfade && !isAsShown) dispatch(applyRemoteCrossfade(crossfade));
  };

/**
 * Returns a function that requests the status of the zone's device once, and updates the player. It resolves to false,
 * which ends polling, if the service doesn't know the device.
 */
export function createDevicePoll(zoneId: string): Poll {
  let lastAppliedPosition: number | undefined;
  /**
   * True once the device has reported its state or counts as offline. Until then, each poll also loads the zone's
   * record.
   */
  let isKnown = false;

  const applyStatus =
    (status: DeviceStatus): AppThunk =>
    (dispatch, getState) => {
      const online = isDeviceStatusOnline(status);
      const state = readDeviceState(status);
      const isTransitioning = isDeviceTransitioningState(state);
      dispatch(setRemoteLiveProgress(true));
      dispatch(setRemoteDeviceOnlineForZone({ zoneId, online }));
      dispatch(setRemoteDeviceTransitioning(isTransitioning));
      dispatch(syncCrossfade(status));
      // While the device changes its track, the other values may belong to either track.
      if (isTransitioning) return;

      const { position, volume } = readDevicePosition(status.playing);
      const hasMoved =
        position !== undefined &&
        (lastAppliedPosition === undefined ||
          Math.abs(position - lastAppliedPosition) >= MIN_POSITION_JUMP_S);
      if (hasMoved) lastAppliedPosition = position;
      const { player } = getState();
      const playing = isDevicePlayingState(state);
      const isSameVolume = toPercent(volume) === toPercent(player.volume);
      const current = trackFromDevicePlaying(status.playing);
      const isOtherTrack = current !== null && current.id !== player.currentTrack?.id;
      // Devices don't report which station or playlist the track belongs to, so the zone is reloaded.
      if (isOtherTrack) void dispatch(syncZoneMedia(zoneId));
      dispatch(
        syncCurrentTrackFromZone({
          current,
          // After a command, devices repeat their old state at first, so `dropStaleReport` ignores it. A report of
          // another track can't be an old one.
          playing:
            online &&
            (isOtherTrack ? playing : dropStaleReport('playing', playing, playing === player.playing)),
          currentTime: hasMoved ? position : undefined,
          volume: online ? dropStaleReport('volume', volume, isSameVolume) : undefined,
        }),
      );
    };

  return isActive => async dispatch => {
    let status: DeviceStatus | undefined;
    let failure: unknown;
    try {
      status = await fetchDeviceStatus(zoneId);
    } catch (error) {
      failure = error;
    }
    if (!isActive()) return true;
    if (status && hasLiveDeviceStatus(status)) {
      isKnown = true;
      dispatch(applyStatus(status));
      return true;
    }
    const isGone = isTerminalDeviceStatusError(failure);
    const isAway = isGone || isDeviceUnreachable(failure);
    dispatch(setRemoteDeviceTransitioning(false));
    if (isAway) {
      dispatch(setRemoteDeviceOnlineForZone({ zoneId, online: false }));
      dispatch(updatePlayingStatus(false));
    }
    if (isGone) console.warn(`The device of zone ${zoneId} is not known (404) and is not asked again`);
    if (!isKnown || isGone) await dispatch(refreshRemoteZonePlayback(zoneId));
    isKnown ||= isAway;
    return !isGone;
  };
}
