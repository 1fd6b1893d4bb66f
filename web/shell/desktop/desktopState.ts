/*
 * Reduces the Redux state to the plain objects that the playback bridge sends to the desktop host.
 * The selectors build a new object on each call, so whoever subscribes to them has to compare by
 * content and not by reference.
 */
import type { DesktopAuthState, DesktopTrackState, MiniPlayerState } from '../../../src/bridgeTypes';
import { selectHasPermission } from '../../core/auth/permissions';
import { selectIsTrackBanned, selectIsTrackLiked } from '../../core/library/librarySelectors';
import type { RootState } from '../../core/store/rootState';
import { getZoneDeviceKind } from '../../core/zones/deviceCapabilities';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { selectNextLock, selectPreviousLock } from '../../playback/controls/controlSelectors';
import { selectIsDeviceOnline } from '../../playback/state/playerSelectors';

// What the host's menus and the mini player show.

export const selectDesktopAuthState = ({ auth: { user } }: RootState): DesktopAuthState => ({
  loggedIn: user !== null,
  role: user?.role ?? null,
  permissions: user?.permissions ?? [],
  isBrandAdmin: user?.isBrandAdmin ?? false,
});

/**
 * A skip counts as available when its lock selector returns null, so any lock, whatever its value,
 * makes the flag false.
 */
export const selectDesktopTrackState = (state: RootState): DesktopTrackState => ({
  hasCurrentTrack: state.player.currentTrack !== null,
  hasNextTrack: selectNextLock(state) === null,
  hasPreviousTrack: selectPreviousLock(state) === null,
});

/** The fields that tell which controls the zone's device supports. */
function describeZone(state: RootState): MiniPlayerState['zone'] {
  const zone = selectCurrentZone(state);
  // Without a brand, device stays undefined instead of holding an empty one. A missing zone is
  // passed on as it is.
  const brand = getZoneDeviceKind(zone, state.player.remoteLiveProgress);
  return (
    zone && { id: zone.id, device: brand ? { brand } : undefined, online: selectIsDeviceOnline(state, zone) }
  );
}

/** Without the playback position, which changes every second. */
export function selectMiniPlayerState(state: RootState): MiniPlayerState {
  // currentTrack can be null, so the liked and banned flags test it before they read its id.
  const { currentTrack, playing, isStalled, volume, lastNonZeroVolume } = state.player;
  return {
    language: state.language.language,
    currentTrack,
    playing,
    isStalled,
    volume,
    lastNonZeroVolume,
    zone: describeZone(state),
    hasNext: selectNextLock(state) === null,
    hasPrevious: selectPreviousLock(state) === null,
    canLikeTrack: selectHasPermission(state, 'track:like'),
    canBanTrack: selectHasPermission(state, 'track:ban'),
    isTrackLiked: currentTrack !== null && selectIsTrackLiked(state, currentTrack.id),
    isTrackBanned: currentTrack !== null && selectIsTrackBanned(state, currentTrack.id),
  };
}

/**
 * Meant for reading at the moment of sending: as a plain subscription, its new object would cause
 * a render after each store change.
 */
export const readPlayerTime = ({ player: { currentTime, duration } }: RootState) => ({
  currentTime,
  duration,
});
