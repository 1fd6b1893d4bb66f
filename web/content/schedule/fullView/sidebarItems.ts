/*
 * Turns the library, pre-made music and recently played events into the sidebar's sections, with
 * one common shape for their items. Pre-made music is first compared with the library, so that a
 * copy the user already has is scheduled instead of being added again. The search text then
 * filters the finished items. What remains without a copy carries a `preMadeId`, which tells
 * `planItem` to add it to the library before the editor opens.
 */
import { matches } from '../../../core/comparable';
import { collectRecentlyPlayed, dismissalKey, toRecentlyPlayedItem } from '../../../core/home/recentlyPlayed';
import type { ZoneEvent } from '../../../core/history/historyTypes';
import { findHeldItem } from '../../../core/library/libraryRules';
import { MEDIA_KINDS } from '../../../core/mediaKinds';
import type { Playlist, PremadePlaylist } from '../../../core/playlists/playlistTypes';
import type { PremadeStation, Station } from '../../../core/stations/stationTypes';
import type { Schedule } from '../../../core/schedules/scheduleTypes';
import type { Zone } from '../../../core/zones/zoneTypes';
import { sortByName } from '../sortByName';

/** An item that can be dragged into the calendar. */
export type SidebarMediaItem = {
  /**
   * The id in the library, or the pre-made id as long as `preMadeId` is set.
   */
  id: string;
  name: string;
  description?: string;
  /** May be empty. */
  image: string;
  type: 'station' | 'playlist';
  fallbackImage: string;
  /** Only for a pre-made item that isn't in the library yet. */
  preMadeId?: string;
};

export type SidebarSource = {
  stations: readonly Station[];
  playlists: readonly Playlist[];
  shared: readonly Playlist[];
  premadeStations: readonly PremadeStation[];
  premadePlaylists: readonly PremadePlaylist[];
  recent: {
    events: readonly ZoneEvent[];
    /**
     * Keys as `dismissalKey` builds them, such as "station:s2".
     */
    dismissed: readonly string[];
    library: {
      stations: Station[];
      playlists: Playlist[];
      sharedPlaylists: Playlist[];
      schedules: Schedule[];
    };
    zone?: Zone | null;
    isBrandAdmin: boolean;
  };
  countTracks: (count: number) => string;
};

/**
 * The sidebar shows its sections in this order.
 */
export const SIDEBAR_SECTIONS = [
  'recent',
  'stations',
  'playlists',
  'premadeStations',
  'premadePlaylists',
] as const;

type SidebarSections = Record<(typeof SIDEBAR_SECTIONS)[number], SidebarMediaItem[]>;

/**
 * Applies before the search, so a search looks through the first 20 pre-made items of a kind and
 * not beyond them.
 */
const MAX_PREMADE = 20;

/**
 * The fields that `toItem` needs, so that it accepts the user's own records as well as pre-made
 * ones.
 */
type Described = { id: string; name: string; description?: string; coverImage: string };

const toItem = (
  type: SidebarMediaItem['type'],
  { id, name, description, coverImage }: Described,
): SidebarMediaItem => ({
  id,
  name,
  description,
  image: coverImage,
  type,
  fallbackImage: MEDIA_KINDS[type].image,
});

export function buildSidebarSections(source: SidebarSource, search: string): SidebarSections {
  // A search of nothing but blanks counts as no search, so the recent section stays visible.
  const query = search.trim();
  const isWanted = ({ name, description }: SidebarMediaItem) => matches(query, name, description);

  const { stations, countTracks } = source;
  // If a playlist is in both lists, the later entry wins: the shared one.
  const playlists = [
    ...new Map([...source.playlists, ...source.shared].map(playlist => [playlist.id, playlist])).values(),
  ];

  // Keeps the order of the given list, unlike the user's own sections, which are sorted by name.
  const toPremade = (
    type: SidebarMediaItem['type'],
    premades: readonly Described[],
    own: readonly { id: string; preMadeOriginId?: string }[],
  ) =>
    premades
      .slice(0, MAX_PREMADE)
      .map(premade => {
        // With a copy, the item takes the copy's id and gets no `preMadeId`: "pre1" with the copy
        // "copy" becomes an item with the id "copy". Its name and image are still those of the
        // pre-made item.
        const copy = findHeldItem(own, premade.id);
        const item = toItem(type, premade);
        return copy ? { ...item, id: copy.id } : { ...item, preMadeId: premade.id };
      })
      // During a search, pre-made items that the library contains are only listed among the user's own items.
      .filter(item => isWanted(item) && (query === '' || item.preMadeId !== undefined));

  // A search skips the recent section, because its music would be found a second time there. The
  // playlists are filtered after their descriptions are filled in, so a search can also match a
  // text such as "2 tracks".
  return {
    recent: query === '' ? collectRecentItems(source.recent) : [],
    stations: sortByName(stations.map(station => toItem('station', station))).filter(isWanted),
    playlists: sortByName(
      playlists.map(playlist =>
        toItem('playlist', {
          ...playlist,
          description: playlist.description || countTracks(playlist.tracks.length),
        }),
      ),
    ).filter(isWanted),
    premadeStations: toPremade('station', source.premadeStations, stations),
    premadePlaylists: toPremade('playlist', source.premadePlaylists, playlists),
  };
}

/**
 * Each collected event gives a list of one item or none, and `flatMap` joins them. The collecting
 * removes repeated music and applies the zone; schedules and dismissed items are left out here.
 */
function collectRecentItems({ events, dismissed, library, zone, isBrandAdmin }: SidebarSource['recent']) {
  return collectRecentlyPlayed(events, { dedupe: true, context: { library, zone, isBrandAdmin } }).flatMap(
    (event): SidebarMediaItem[] => {
      const item = toRecentlyPlayedItem(event, library);
      if (!item || item.type === 'SCHEDULE' || dismissed.includes(dismissalKey(item))) return [];
      const { id, name, coverImage } = item;
      // Schedules are ruled out above, so what isn't a station is a playlist. These items have no
      // description, and the sidebar shows just their names.
      return [toItem(item.type === 'STATION' ? 'station' : 'playlist', { id, name, coverImage })];
    },
  );
}
