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

/** Whether the library may still come to know an item of this kind. */
export function isMediaListLoading(state: RootState, media: Pick<MediaContext, 'type'> | null | undefined) {
  const kind = findKind(media?.type);
  return kind !== undefined && SELECTORS[kind.own](state);
}
