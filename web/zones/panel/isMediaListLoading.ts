/*
 * Maps the type of a zone's media to the loading flag of the matching library list, so that a
 * placeholder can be shown until the item is found.
 */
import {
  selectMyPlaylistsLoading,
  selectMySchedulesLoading,
  selectMyStationsLoading,
} from '../../core/library/librarySelectors';
import { findKind } from '../../core/mediaKinds';
import type { RootState } from '../../core/rootState';
import type { AuthorizedMediaType, MediaContext } from '../../core/zones/zoneTypes';

/**
 * The `Record` type makes the compiler demand a selector for each media type.
 */
const SELECTORS: Record<AuthorizedMediaType, (state: RootState) => boolean> = {
  station: selectMyStationsLoading,
  playlist: selectMyPlaylistsLoading,
  schedule: selectMySchedulesLoading,
};

/** Whether the library may still come to know an item of this kind. */
export function isMediaListLoading(state: RootState, media: Pick<MediaContext, 'type'> | null | undefined) {
  const kind = findKind(media?.type);
  // Missing media or an unknown type count as not loading, so no placeholder waits forever.
  return kind !== undefined && SELECTORS[kind.own](state);
}
