import type { DesktopAuthState, DesktopTrackState, MiniPlayerState } from '../../../src/bridgeTypes';
import { selectHasPermission } from '../../core/auth/permissions';
import { selectIsTrackBanned, selectIsTrackLiked } from '../../core/library/librarySelectors';
import type { RootState } from '../../core/rootState';

// What the host's menus and the mini player show.

export const selectDesktopAuthState = ({ auth: { user } }: RootState): DesktopAuthState => ({
  loggedIn: user !== null,
  role: user?.role ?? null,
  permissions: user?.permissions ?? [],
  isBrandAdmin: user?.isBrandAdmin ?? false,
});

export const selectDesktopTrackState = ({ player }: RootState): DesktopTrackState => ({
  hasCurrentTrack: player.currentTrack !== null,
  hasNextTrack: player.queue.length > 0,
  hasPreviousTrack: player.lastPlayedTracks.length > 0,
});

/** Without the time, which changes every second. */
export function selectMiniPlayerState(state: RootState): MiniPlayerState {
  const { currentTrack, playing, isSilent, volume, queue, lastPlayedTracks } = state.player;
  return {
    currentTrack,
    playing,
    isSilent,
    volume,
    hasNext: queue.length > 0,
    hasPrevious: lastPlayedTracks.length > 0,
    canLikeTrack: selectHasPermission(state, 'track:like'),
    canBanTrack: selectHasPermission(state, 'track:ban'),
    isTrackLiked: currentTrack !== null && selectIsTrackLiked(state, currentTrack.id),
    isTrackBanned: currentTrack !== null && selectIsTrackBanned(state, currentTrack.id),
  };
}

export const readPlayerTime = ({ player: { currentTime, duration } }: RootState) => ({
  currentTime,
  duration,
});
