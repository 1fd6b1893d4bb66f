import { selectPlayingLibraryItem } from '../core/library/librarySelectors';
import type { RootState } from '../core/store/rootState';

/** Whether the player has loaded this track, this playlist, station or schedule, or the copy of this pre-made item. */
export function selectIsCurrent(state: RootState, id: string): boolean {
  const { currentTrack, mediaToPlay } = state.player;
  if (currentTrack?.id === id) return true;
  if (currentTrack?.isPreview) return false;
  const held = selectPlayingLibraryItem(state);
  return mediaToPlay?.id === id || (held?.type !== 'SCHEDULE' && held?.preMadeOriginId === id);
}
