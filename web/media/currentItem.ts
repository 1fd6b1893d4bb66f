import { selectPlayingLibraryItem } from '../core/library/librarySelectors';
import type { RootState } from '../core/store/rootState';

/**
 * Whether the player has loaded the track, playlist, station or schedule with this id. Also true for a pre-made item if
 * the player has loaded the user's copy of it.
 */
export function selectIsCurrent(state: RootState, id: string): boolean {
  const { currentTrack, mediaToPlay } = state.player;
  if (currentTrack?.id === id) return true;
  if (currentTrack?.isPreview) return false;
  const held = selectPlayingLibraryItem(state);
  return mediaToPlay?.id === id || (held?.type !== 'SCHEDULE' && held?.preMadeOriginId === id);
}
