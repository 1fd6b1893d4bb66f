import { DEFAULT_COVER_IMAGE } from '../core/config';
import { findKind, mediaToRoute } from '../core/mediaKinds';
import type { MediaContextType } from '../core/zones/zoneTypes';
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
  /** Type for the player; null for tracks. */
  mediaType: MediaContextType | null;
};

/** Returns the type for the player; null for tracks. */
export const getMediaType = ({ type }: Pick<MediaItem, 'type'>) => findKind(type)?.type ?? null;

type Translate = (key: string, values?: { count: number }) => string;

/** `translate` has to use the `playlist` namespace; `description` replaces the default subtitle. */
export function getMediaItemDisplay(
  item: MediaItem,
  translate: Translate,
  description?: string,
): MediaItemDisplay {
  const kind = findKind(item.type);
  const defaultImage = kind?.image ?? DEFAULT_COVER_IMAGE;
  return {
    title: getItemTitle(item),
    subtitle: description ?? describe(item, kind ? translate(kind.name) : '', translate),
    image: item.coverImage || defaultImage,
    defaultImage,
    path: mediaToRoute(item),
    mediaType: kind?.type ?? null,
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
