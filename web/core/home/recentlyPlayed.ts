import type { ZoneEvent } from '../history/historyTypes';
import { findHeldItem } from '../library/libraryRules';
import type { YourLibraryState } from '../library/libraryTypes';
import { OWN_KINDS } from '../mediaKinds';
import { isMediaAuthorizedOnZone } from '../zones/zoneRules';
import type { AuthorizedMediaType, Zone } from '../zones/zoneTypes';
import type { RecentlyPlayedItem } from './homeTypes';

type RecentLibrary = {
  stations: YourLibraryState['myStations'];
  playlists: YourLibraryState['myPlaylists'];
  sharedPlaylists: YourLibraryState['mySharedPlaylists'];
  schedules: YourLibraryState['mySchedules'];
};

type RecentOptions = {
  limit?: number;
  days?: number;
  /** Lists each item only once, with its latest event. */
  dedupe?: boolean;
  context?: { library?: RecentLibrary; zone?: Zone | null; isBrandAdmin?: boolean };
  now?: Date;
};

/** Local midnight, `days` days before the day of `now`. */
export const startOfDay = (now: Date, days = 0) =>
  new Date(now.getFullYear(), now.getMonth(), now.getDate() - days);

const readType = ({ type }: Pick<ZoneEvent, 'type'>) =>
  OWN_KINDS.find(kind => kind === type.toLowerCase()) ?? null;

/** Identifies an item that the user has removed from "Recently played". */
export const dismissalKey = ({ type, id }: { type: string; id: string }) => `${type.toLowerCase()}:${id}`;

/** `media` is the id of the wanted item, or of the pre-made item that it was copied from. */
function findInLibrary(type: AuthorizedMediaType, media: string, library: RecentLibrary) {
  if (type === 'station') return findHeldItem(library.stations, media);
  if (type === 'schedule') return findHeldItem(library.schedules, media);
  return findHeldItem(library.playlists, media) ?? findHeldItem(library.sharedPlaylists, media);
}

/** What a zone played lately, newest first. */
export function collectRecentlyPlayed(
  events: readonly ZoneEvent[],
  options: RecentOptions = {},
): ZoneEvent[] {
  const { limit = 20, days = 7, dedupe = false, context = {}, now = new Date() } = options;
  const earliest = startOfDay(now, days).getTime();
  const recent = events
    .map(event => ({ event, time: Date.parse(event.date) }))
    .filter(({ time }) => time >= earliest)
    .sort((a, b) => b.time - a.time)
    .map(({ event }) => event);
  if (!dedupe) return recent.slice(0, limit);

  const kept = new Map<string, ZoneEvent>();
  for (const event of recent) {
    if (kept.size >= limit) break;
    const shown = context.library ? matchToLibrary(event, { ...context, library: context.library }) : event;
    if (!shown) continue;
    const key = `${readType(shown) ?? shown.type}:${shown.media}`;
    if (!kept.has(key)) kept.set(key, shown);
  }
  return [...kept.values()];
}

type MatchContext = { library: RecentLibrary; zone?: Zone | null; isBrandAdmin?: boolean };

/** Returns the event with the item's id in the library. Null if the item isn't there, or the zone may not play it. */
function matchToLibrary(event: ZoneEvent, { library, zone, isBrandAdmin }: MatchContext): ZoneEvent | null {
  const type = readType(event);
  const item = type && findInLibrary(type, event.media, library);
  if (!type || !item) return null;
  if (zone && !isBrandAdmin && !isMediaAuthorizedOnZone(zone, type, item.id)) return null;
  return { ...event, type, media: item.id };
}

/** The card for an event. Null if `library` is given and doesn't contain the item. */
export function toRecentlyPlayedItem(event: ZoneEvent, library?: RecentLibrary): RecentlyPlayedItem | null {
  const type = readType(event);
  const item = type && library && findInLibrary(type, event.media, library);
  if (!type || (library && !item)) return null;
  const card = {
    id: event.media,
    name: item?.name || event.name,
    coverImage: item?.coverImage || event.coverImage || '',
  };
  if (type === 'station') return { type: 'STATION', ...card };
  return { type: type === 'playlist' ? 'PLAYLIST' : 'SCHEDULE', _id: event.media, ...card };
}
