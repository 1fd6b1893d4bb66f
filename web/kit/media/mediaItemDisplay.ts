import { DEFAULT_COVER_IMAGE, DEFAULT_PLAYLIST_COVER_IMAGE, SCHEDULE_COVER_IMAGE } from '../../core/config';
import { mediaToRoute } from '../../core/routes';
import type { MediaContextType } from '../../core/zones/zoneTypes';
import { getCreatorName, getItemTitle, type MediaItem } from './mediaItem';

/** What a row shows of an item. */
export type MediaItemDisplay = {
  title: string;
  subtitle: string;
  image: string;
  /** Shown when the image fails. */
  defaultImage: string;
  /** The item's page; null when it has none. */
  path: string | null;
  /** What it is played as; tracks are played by themselves. */
  mediaType: MediaContextType | null;
};

type Kind = { label: string; defaultImage: string; mediaType: MediaContextType | null };

const KINDS: Record<MediaItem['type'], Kind> = {
  STATION: { label: 'Station', defaultImage: DEFAULT_COVER_IMAGE, mediaType: 'station' },
  'PREMADE-STATION': { label: 'Station', defaultImage: DEFAULT_COVER_IMAGE, mediaType: 'premadeStation' },
  PLAYLIST: { label: 'Playlist', defaultImage: DEFAULT_PLAYLIST_COVER_IMAGE, mediaType: 'playlist' },
  PREMADE_PLAYLIST: {
    label: 'Playlist',
    defaultImage: DEFAULT_PLAYLIST_COVER_IMAGE,
    mediaType: 'premadePlaylist',
  },
  SCHEDULE: { label: 'Schedule', defaultImage: SCHEDULE_COVER_IMAGE, mediaType: 'schedule' },
  TRACK: { label: '', defaultImage: DEFAULT_PLAYLIST_COVER_IMAGE, mediaType: null },
};

/** What an item is played as; tracks are played by themselves. */
export const getMediaType = ({ type }: Pick<MediaItem, 'type'>) => KINDS[type].mediaType;

type Translate = (key: string, values?: { count: number }) => string;

/** `translate` looks words up among the texts of playlists; `description` replaces the usual second line. */
export function getMediaItemDisplay(
  item: MediaItem,
  translate: Translate,
  description?: string,
): MediaItemDisplay {
  const { label, defaultImage, mediaType } = KINDS[item.type];
  return {
    title: getItemTitle(item),
    subtitle: description ?? describe(item, translate(label), translate),
    image: item.coverImage || defaultImage,
    defaultImage,
    path: mediaType && mediaToRoute({ type: mediaType, id: item.id }),
    mediaType,
  };
}

function describe(item: MediaItem, kind: string, translate: Translate): string {
  if (item.type === 'TRACK') return item.artistName;
  const creator = getCreatorName(item);
  if (creator) return `${kind} • ${creator}`;
  if (item.type === 'PLAYLIST')
    return `${kind} • ${translate('order:TRACKS', { count: item.tracks.length })}`;
  return kind;
}
