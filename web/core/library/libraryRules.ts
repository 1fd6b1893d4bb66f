import { comparable } from '../comparable';
import { BANNED_SONGS_COVER_IMAGE, LIKED_SONGS_COVER_IMAGE } from '../config';
import { findKind, ZONE_LISTS } from '../mediaKinds';
import { NO_METRICS } from '../playlists/playlistRecords';
import type { Playlist } from '../playlists/playlistTypes';
import type { AuthorizedList, AuthorizedMediaType, Zone } from '../zones/zoneTypes';
import type { LibraryOrderBy } from './libraryTypes';
import type { OrderDirection } from '../listTypes';

export const LIKED_TRACKS_ID = 'liked-tracks';
export const BANNED_TRACKS_ID = 'banned-tracks';

/** Liked and banned tracks are shown and played as playlists, which the service doesn't know. */
function buildMarkedPlaylist(id: string, name: string, coverImage: string, tracks: string[]): Playlist {
  return {
    _id: id,
    id,
    type: 'PLAYLIST',
    name,
    description: '',
    coverImage,
    hasCustomCover: false,
    tracks,
    index: 0,
    shuffle: false,
    skipExplicit: false,
    visibility: 'private',
    metrics: NO_METRICS,
    createdBy: '',
    __v: 0,
  };
}

export const buildLikedPlaylist = (name: string, tracks: string[]) =>
  buildMarkedPlaylist(LIKED_TRACKS_ID, name, LIKED_SONGS_COVER_IMAGE, tracks);

export const buildBannedPlaylist = (name: string, tracks: string[]) =>
  buildMarkedPlaylist(BANNED_TRACKS_ID, name, BANNED_SONGS_COVER_IMAGE, tracks);

export type HeldItem = { id: string; preMadeOriginId?: string };

/** Finds an item by its id, or by the id of the pre-made item that it was copied from. */
export const findHeldItem = <T extends HeldItem>(items: readonly T[], wantedId: string): T | undefined =>
  items.find(({ id, preMadeOriginId }) => id === wantedId || preMadeOriginId === wantedId);

/** The user's items, then the pre-made ones that the user has no copy of. */
export const withPremades = <Own extends HeldItem, Premade extends { id: string }>(
  own: readonly Own[],
  premades: readonly Premade[],
): (Own | Premade)[] => [...own, ...premades.filter(({ id }) => !findHeldItem(own, id))];

type Listed = {
  id?: string;
  _id?: string;
  type?: string;
  name?: string;
  title?: string;
  createdBy?: string;
};

type ZoneLists = Pick<Zone, 'name' | AuthorizedList>;

/** The field of a zone that lists the allowed items of this kind. */
function findZoneList({ id, type }: Listed): AuthorizedList | undefined {
  return id && id !== LIKED_TRACKS_ID && id !== BANNED_TRACKS_ID ? findKind(type)?.zoneList : undefined;
}

/** The zones that may play the item; undefined for liked and banned tracks, which have no such list. */
export function enabledZonesOf(item: Listed, zones: readonly ZoneLists[]) {
  const list = findZoneList(item);
  if (!list) return undefined;
  const enabled = zones.filter(zone => zone[list]?.includes(item.id ?? ''));
  return {
    count: enabled.length,
    total: zones.length,
    names: enabled.map(({ name }) => name).filter(Boolean),
  };
}

/** Counts for all items at once how many zones may play them. */
function countEnabledZones(zones: readonly ZoneLists[]) {
  const counts = new Map<string, number>();
  for (const zone of zones) {
    for (const list of ZONE_LISTS) {
      for (const id of zone[list] ?? []) counts.set(id, (counts.get(id) ?? 0) + 1);
    }
  }
  return (item: Listed) => (findZoneList(item) ? (counts.get(item.id ?? '') ?? 0) : -1);
}

const TYPE_ORDER: Record<AuthorizedMediaType, number> = { playlist: 1, station: 2, schedule: 3 };

function typePlace({ type }: Listed) {
  const kind = findKind(type);
  return kind ? TYPE_ORDER[kind.own] : 99;
}

const nameKey = ({ name, title }: Listed) => comparable(name || title);

/** By number first, then by text. */
type SortKey = readonly [number, string];

function createSortKey(orderBy: LibraryOrderBy, zones: readonly ZoneLists[]): (item: Listed) => SortKey {
  switch (orderBy) {
    case 'name':
      return item => [0, nameKey(item)];
    case 'createdBy':
      return item => [0, comparable(item.createdBy)];
    case 'type':
      return item => [typePlace(item), nameKey(item)];
    case 'enabledZones': {
      const countZones = countEnabledZones(zones);
      return item => [countZones(item), nameKey(item)];
    }
    default:
      return item => [0, comparable(item.id || item._id)];
  }
}

function compareKeys([number, text]: SortKey, [otherNumber, otherText]: SortKey) {
  if (number !== otherNumber) return number - otherNumber;
  if (text === otherText) return 0;
  return text < otherText ? -1 : 1;
}

/** For all lists of the library. `zones` are only needed for the order "enabledZones". */
export function sortLibraryItems<T extends Listed>(
  items: readonly (T | null | undefined)[],
  orderBy: LibraryOrderBy,
  direction: OrderDirection,
  zones: readonly ZoneLists[] = [],
): T[] {
  const keyOf = createSortKey(orderBy, zones);
  const sorted = items
    .filter(item => item !== null && item !== undefined)
    .map(item => ({ item, key: keyOf(item) }))
    .sort((a, b) => compareKeys(a.key, b.key))
    .map(({ item }) => item);
  return direction === 'desc' ? sorted.reverse() : sorted;
}
