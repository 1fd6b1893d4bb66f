import { DEFAULT_COVER_IMAGE, SCHEDULE_COVER_IMAGE } from '../core/config';
import type { LibraryItem } from '../core/library/libraryTypes';
import { mediaToRoute, ROUTES } from '../core/routes';
import type { AuthorizedMediaType } from '../core/zones/zoneTypes';

/** What rows of the library show of an item. */
export type LibraryItemDisplay = {
  /** Key of a text about playlists. */
  kind: 'Station' | 'Schedule' | 'Playlist';
  mediaType: AuthorizedMediaType;
  image: string;
  /** Shown when the image fails. */
  defaultImage: string;
  path: string;
};

const STATION = { kind: 'Station', mediaType: 'station', defaultImage: DEFAULT_COVER_IMAGE } as const;

const KINDS = {
  STATION,
  // As its record says before the library is loaded.
  'PREMADE-STATION': STATION,
  PLAYLIST: { kind: 'Playlist', mediaType: 'playlist', defaultImage: DEFAULT_COVER_IMAGE },
  SCHEDULE: { kind: 'Schedule', mediaType: 'schedule', defaultImage: SCHEDULE_COVER_IMAGE },
} as const;

export function getLibraryItemDisplay(item: LibraryItem): LibraryItemDisplay {
  const { kind, mediaType, defaultImage } = KINDS[item.type];
  return {
    kind,
    mediaType,
    image: (item.type !== 'SCHEDULE' && item.coverImage) || defaultImage,
    defaultImage,
    path: mediaToRoute({ type: mediaType, id: item.id }) ?? ROUTES.MY_LIBRARY,
  };
}
