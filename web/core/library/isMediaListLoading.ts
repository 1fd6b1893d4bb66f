import { findKind } from '../mediaKinds';
import type { RootState } from '../store/rootState';
import type { AuthorizedMediaType, MediaContext } from '../zones/zoneTypes';
import {
  selectMyPlaylistsLoading,
  selectMySchedulesLoading,
  selectMyStationsLoading,
} from './librarySelectors';

const SELECTORS: Record<AuthorizedMediaType, (state: RootState) => boolean> = {
  station: selectMyStationsLoading,
  playlist: selectMyPlaylistsLoading,
  schedule: selectMySchedulesLoading,
};

/** Whether the library's list of this kind of media is still loading. */
export function isMediaListLoading(state: RootState, media: Pick<MediaContext, 'type'> | null | undefined) {
  const kind = findKind(media?.type);
  return kind !== undefined && SELECTORS[kind.own](state);
}
