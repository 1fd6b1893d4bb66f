import type { RootState } from '../../core/rootState';
import type { MediaContext } from '../../core/zones/zoneTypes';

/** Whether the library may still come to know an item of this kind. */
export function isMediaListLoading(
  { yourLibrary }: RootState,
  media: Pick<MediaContext, 'type'> | null | undefined,
): boolean {
  switch (media?.type) {
    case 'station':
    case 'premadeStation':
      return yourLibrary.myStationsLoading;
    case 'playlist':
    case 'premadePlaylist':
      return yourLibrary.myPlaylistsLoading;
    case 'schedule':
      return yourLibrary.mySchedulesLoading;
    default:
      return false;
  }
}
