import { selectPlayingLibraryItem } from '../core/library/librarySelectors';
import type { RootState } from '../core/store/rootState';

/** The player has this track, this medium, or the library's copy of this pre-made one. */
export function selectIsCurrent(state: RootState, id: string): boolean {
  const { currentTrack, mediaToPlay } = state.player;
  if (currentTrack?.id === id) return true;
  if (currentTrack?.isPreview) return false;
  const held = selectPlayingLibraryItem(state);
  return mediaToPlay?.id === id || (held?.type !== 'SCHEDULE' && held?.preMadeOriginId === id);
}
