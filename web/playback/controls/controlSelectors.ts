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

/** Whether anybody knows how far the track has played: some devices only tell which one it is. */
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

/** It is that of a device which is not there now. */
export const selectIsVolumeUnavailable = (state: RootState) =>
  remoteSupportsCommand(state, 'set_volume') && !isRemoteOnline(state);

/** Why nothing can be played or paused: there is no music, or the device is away or takes no commands. */
export function selectLockReason(state: RootState): 'noMusic' | 'offline' | 'device' | null {
  const isAway = selectIsDeviceOnline(state, selectCurrentZone(state)) === false;
  if (isRemotePlaybackActive(state) && isAway) return 'offline';
  if (areRemoteControlsDisabled(state)) return 'device';
  const { currentTrack, loading, queue } = state.player;
  // A schedule waits for its next slot.
  const hasMusic = currentTrack || loading || queue.length > 0 || selectFollowedSchedule(state);
  return hasMusic ? null : 'noMusic';
}

/** Why what the zone's device plays can't be paused from here, or gone on with. */
export function selectPauseLock(state: RootState) {
  const isSteered = state.player.playing || remoteSupportsCommand(state, 'resume');
  const lock = isRemotePlaybackActive(state) && isSteered ? selectLockReason(state) : null;
  return lock === 'noMusic' ? null : lock;
}

export const arePlaybackControlsLocked = (state: RootState) => selectLockReason(state) !== null;

/**
 * Why Next leads nowhere: the one rule for every button, menu and key. A device decides by itself what follows its
 * track, and while more is on its way a press is taken and moves on when it can.
 */
export function selectNextLock(state: RootState) {
  const { queue, isQueuePending } = state.player;
  const hasQueue = queue.length > 0 && !isOutsideOfSlots(state);
  const leadsOn = isRemotePlaybackActive(state) || hasQueue || isQueuePending;
  return selectLockReason(state) ?? (leadsOn ? null : 'end');
}

/** The same for Previous. */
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

/**
 * For `selectCurrentTrack`: devices send the record of their track again and again, which is no reason to
 * draw it anew.
 */
export const looksSame = (one: QueuedTrack | null, other: QueuedTrack | null) =>
  one === other ||
  (one !== null && other !== null && SHOWN_FIELDS.every(field => one[field] === other[field]));

export const selectCurrentTrack = ({ player }: RootState) => player.currentTrack;
