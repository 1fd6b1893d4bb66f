import { isOffline } from '../../core/network';
import type { RootState } from '../../core/rootState';
import { areRemoteControlsDisabled } from '../../core/zones/deviceCapabilities';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { findLoadedTracks } from '../start/offlineContext';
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
export const selectAreControlsLocked = (state: RootState) =>
  areRemoteControlsDisabled(
    selectCurrentZone(state),
    state.player.remoteLiveProgress,
    isRemotePlaybackActive(state),
  );

/** It is that of a device which is not there now. */
export const selectIsVolumeOutOfReach = (state: RootState) =>
  remoteSupportsCommand(state, 'set_volume') && !isRemoteOnline(state);

/** Why nothing can be played or paused: there is no music, or the device is away or takes no commands. */
export function selectLockReason(state: RootState): 'silence' | 'offline' | 'device' | null {
  const isAway = selectIsDeviceOnline(state, selectCurrentZone(state)) === false;
  if (isRemotePlaybackActive(state) && isAway) return 'offline';
  if (selectAreControlsLocked(state)) return 'device';
  return state.player.currentTrack || state.player.loading ? null : 'silence';
}

export const arePlaybackControlsLocked = (state: RootState) => selectLockReason(state) !== null;

/** A device decides by itself whether something follows its track. */
export function selectHasNext(state: RootState): boolean {
  const { queue, mediaToPlay } = state.player;
  if (isRemotePlaybackActive(state) || queue.length > 0) return true;
  return isOffline() && mediaToPlay !== null && findLoadedTracks(state, mediaToPlay).length > 0;
}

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
