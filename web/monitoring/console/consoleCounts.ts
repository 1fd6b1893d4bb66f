import type { RootState } from '../../core/rootState';
import type { Zone } from '../../core/zones/zoneTypes';

/** The id of a location, or nothing for all of them. */
export type SelectedLocation = string | undefined;

const countDistinct = (lists: (string[] | undefined)[]) => new Set(lists.flatMap(list => list ?? [])).size;

/** What has no location belongs to all of them. */
const isOpenTo = (locationId: SelectedLocation) => (zone: Zone) =>
  !locationId || !zone.locationId || zone.locationId === locationId;

export function countForConsole(state: RootState, locationId: SelectedLocation) {
  const { zones } = state.zones;
  const placed = zones.filter(zone => !locationId || zone.locationId === locationId);
  const open = zones.filter(isOpenTo(locationId));
  const { myStations, myPlaylists, mySchedules } = state.yourLibrary;
  return {
    locations: locationId ? 1 : state.locations.locations.length,
    zones: placed.length,
    streaming: placed.filter(({ isStreaming }) => isStreaming).length,
    withIssues: placed.filter(({ isZoneNewlyInactive }) => isZoneNewlyInactive).length,
    liked: state.likedSongs.total,
    banned: state.bannedSongs.total,
    stations: locationId
      ? countDistinct(open.map(({ authorizedStations }) => authorizedStations))
      : myStations.length,
    playlists: locationId
      ? countDistinct(open.map(({ authorizedPlaylists }) => authorizedPlaylists))
      : myPlaylists.length,
    schedules: locationId
      ? countDistinct(open.map(({ authorizedSchedules }) => authorizedSchedules))
      : mySchedules.length,
  };
}

export type Share = { value: string; count: number };

/** How often each value occurs among the zones, the most frequent first. Zones without one don't count. */
export function countValues(
  { zones }: RootState,
  locationId: SelectedLocation,
  read: (zone: Zone) => string | null | undefined,
): Share[] {
  const counts = new Map<string, number>();
  for (const zone of zones.zones.filter(isOpenTo(locationId))) {
    const value = read(zone);
    if (value) counts.set(value, (counts.get(value) ?? 0) + 1);
  }
  return [...counts]
    .map(([value, count]) => ({ value, count }))
    .sort((one, other) => other.count - one.count);
}

/** So many slices can still be told apart. */
const MOST_SLICES = 10;

export function foldSmallShares(shares: Share[], others: string): Share[] {
  if (shares.length <= MOST_SLICES) return shares;
  const rest = shares.slice(MOST_SLICES - 1);
  const count = rest.reduce((sum, each) => sum + each.count, 0);
  return [...shares.slice(0, MOST_SLICES - 1), { value: others, count }];
}
