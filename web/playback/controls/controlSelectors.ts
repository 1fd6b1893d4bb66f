import type { RootState } from '../../core/store/rootState';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { selectFollowedSchedule, selectWaitingSchedule } from '../schedule/followedSchedule';
import { isOutsideOfSlots } from '../schedule/slotRules';
import {
  isRemoteOnline,
  isRemotePlaybackActive,
  remoteSupportsCommand,
  selectIsDeviceOnline,
  selectRemoteCapabilities,
} from '../state/playerSelectors';
import type { QueuedTrack } from '../state/playerTypes';

/** Whether the position in the track is known: some devices report only which track they play. */
export function selectIsPositionKnown(state: RootState) {
  if (!isRemotePlaybackActive(state)) return true;
  return (
    state.player.remoteLiveProgress ||
    selectCurrentZone(state)?.playing?.source === 'dudezid' ||
    Boolean(selectRemoteCapabilities(state)?.liveStatus)
  );
}

/** The zone's device takes no commands from here. */
export const areRemoteControlsDisabled = (state: RootState) =>
  selectRemoteCapabilities(state)?.remoteControls === false;

/** The zone's device is offline, so its volume can't be changed. */
export const selectIsVolumeUnavailable = (state: RootState) =>
  remoteSupportsCommand(state, 'set_volume') && !isRemoteOnline(state);

/** Why Play and Pause are disabled, or null. */
export function selectLockReason(state: RootState): 'noMusic' | 'offline' | 'device' | null {
  const isAway = selectIsDeviceOnline(state, selectCurrentZone(state)) === false;
  if (isRemotePlaybackActive(state) && isAway) return 'offline';
  if (areRemoteControlsDisabled(state)) return 'device';
  const { currentTrack, loading, queue } = state.player;
  // A schedule counts as music, also between two slots.
  const hasMusic = currentTrack || loading || queue.length > 0 || selectFollowedSchedule(state);
  return hasMusic ? null : 'noMusic';
}

/**
 * Why the music on the zone's device can't be paused or resumed from here, or null. Also null if a paused device has no
 * command to resume: then a click on Play starts the music again.
 */
export function selectPauseLock(state: RootState) {
  const isControllable = state.player.playing || remoteSupportsCommand(state, 'resume');
  const lock = isRemotePlaybackActive(state) && isControllable ? selectLockReason(state) : null;
  return lock === 'noMusic' ? null : lock;
}

export const arePlaybackControlsLocked = (state: RootState) => selectLockReason(state) !== null;

/**
 * Why Next is disabled, or null. With a device, Next needs no queue, because the device chooses the next track. While
 * more tracks are loading, a click on Next waits for them.
 */
export function selectNextLock(state: RootState) {
  const { queue, isQueuePending } = state.player;
  const hasQueue = queue.length > 0 && !isOutsideOfSlots(state);
  const leadsOn = isRemotePlaybackActive(state) || hasQueue || isQueuePending;
  return selectLockReason(state) ?? (leadsOn ? null : 'end');
}

/** Why Previous is disabled, or null. */
export function selectPreviousLock(state: RootState) {
  const leadsBack = isRemotePlaybackActive(state) || state.player.lastPlayedTracks.length > 0;
  return selectLockReason(state) ?? (leadsBack ? null : 'beginning');
}

/** Whether players have something to show: a track, or a schedule that waits for its next slot. */
export const selectHasMusic = (state: RootState) =>
  state.player.currentTrack !== null || selectWaitingSchedule(state) !== undefined;

const SHOWN_FIELDS = [
  'id',
  'title',
  'coverImage',
  'artistName',
  'isExplicit',
  'isInstrumental',
  'isPreview',
] as const;

/** For `selectCurrentTrack`: devices report the same track again and again, which must not re-render components. */
export const looksSame = (one: QueuedTrack | null, other: QueuedTrack | null) =>
  one === other ||
  (one !== null && other !== null && SHOWN_FIELDS.every(field => one[field] === other[field]));

export const selectCurrentTrack = ({ player }: RootState) => player.currentTrack;
