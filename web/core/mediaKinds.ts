import { DEFAULT_COVER_IMAGE, DEFAULT_PLAYLIST_COVER_IMAGE, SCHEDULE_COVER_IMAGE } from './config';
import { pathTo, playlistPath, ROUTES } from './pages/routes';
import type { MediaTypeTag } from './tracks/trackTypes';
import type { AuthorizedList, AuthorizedMediaType, MediaContext, MediaContextType } from './zones/zoneTypes';

type Category = 'GENRE' | 'MOOD' | 'BUSINESS_TYPE';

type MediaKind = {
  type: MediaContextType;
  /** For pre-made media, the kind of their copy in the user's library; for others, their own kind. */
  own: AuthorizedMediaType;
  /** Text key in the namespace "playlist". */
  name: 'Station' | 'Playlist' | 'Schedule';
  /** The field of a zone with the ids that it may play. */
  zoneList: AuthorizedList;
  /** Shown if the item has no cover. */
  image: string;
  route: string;
};

const station: MediaKind = {
  type: 'station',
  own: 'station',
  name: 'Station',
  zoneList: 'authorizedStations',
  image: DEFAULT_COVER_IMAGE,
  route: ROUTES.STATION,
};
const playlist: MediaKind = {
  type: 'playlist',
  own: 'playlist',
  name: 'Playlist',
  zoneList: 'authorizedPlaylists',
  image: DEFAULT_PLAYLIST_COVER_IMAGE,
  route: ROUTES.PLAYLIST,
};
const schedule: MediaKind = {
  type: 'schedule',
  own: 'schedule',
  name: 'Schedule',
  zoneList: 'authorizedSchedules',
  image: SCHEDULE_COVER_IMAGE,
  route: ROUTES.SCHEDULE,
};
const premadeStation: MediaKind = { ...station, type: 'premadeStation', route: ROUTES.PREMADE_STATION };
const premadePlaylist: MediaKind = { ...playlist, type: 'premadePlaylist', route: ROUTES.PREMADE_PLAYLIST };

/**
 * All kinds of media, by `MediaContext.type` and by the `type` of records. When a new one is added here, the compiler
 * names its missing icon, menu and texts.
 */
export const MEDIA_KINDS: Record<MediaContextType | Exclude<MediaTypeTag, 'TRACK' | Category>, MediaKind> = {
  station,
  STATION: station,
  playlist,
  PLAYLIST: playlist,
  schedule,
  SCHEDULE: schedule,
  premadeStation,
  'PREMADE-STATION': premadeStation,
  premadePlaylist,
  PREMADE_PLAYLIST: premadePlaylist,
};

/** Returns undefined for anything else, such as a track. */
export function findKind(type: string | undefined): MediaKind | undefined {
  const kinds: Partial<Record<string, MediaKind>> = MEDIA_KINDS;
  return kinds[type ?? ''];
}

/** The kinds that a library contains. */
export const OWN_KINDS = [...new Set(Object.values(MEDIA_KINDS).map(({ own }) => own))];

export const ZONE_LISTS = OWN_KINDS.map(kind => MEDIA_KINDS[kind].zoneList);

export const isOwnKind = (type: string): type is AuthorizedMediaType => OWN_KINDS.some(kind => kind === type);

export const mediaPath = ({ type, id }: MediaContext): string =>
  type === 'playlist' ? playlistPath(id) : pathTo(MEDIA_KINDS[type].route, id);

/** The path of an item's page; null if its type isn't one of `MEDIA_KINDS`, such as a track. */
export function mediaToRoute(media: { type?: string; id?: string } | null | undefined): string | null {
  const kind = findKind(media?.type);
  return kind && media?.id ? mediaPath({ type: kind.type, id: media.id }) : null;
}
