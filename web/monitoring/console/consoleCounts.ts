import { createSelector } from '@reduxjs/toolkit';
import type { Loads } from '../../core/store/followLoad';
import type { RootState } from '../../core/store/rootState';
import { selectZones } from '../../core/zones/zonesSelectors';
import type { Zone } from '../../core/zones/zoneTypes';

/** Id of a location; `undefined` for all of them. */
export type SelectedLocation = string | undefined;

const countDistinct = (lists: (string[] | undefined)[]) => new Set(lists.flatMap(list => list ?? [])).size;

/** Zones without a location count for each location. */
const isOpenTo = (locationId: SelectedLocation) => (zone: Zone) =>
  !locationId || !zone.locationId || zone.locationId === locationId;

/** Returns `count`, or "-" if the list isn't loaded. */
const tell = <Name extends string>(count: number, loads: Loads<Name>, name: Name) =>
  count > 0 || loads[name]?.result === 'answered' ? count : '-';

export const selectConsoleCounts = createSelector(
  [
    selectZones,
    ({ locations }: RootState) => locations,
    ({ yourLibrary }: RootState) => yourLibrary,
    ({ likedSongs }: RootState) => likedSongs,
    ({ bannedSongs }: RootState) => bannedSongs,
    (_: RootState, locationId: SelectedLocation) => locationId,
  ],
  (zones, { locations, loads: locationLoads }, yourLibrary, likedSongs, bannedSongs, locationId) => {
    const placed = zones.filter(zone => !locationId || zone.locationId === locationId);
    const open = zones.filter(isOpenTo(locationId));
    const { myStations, myPlaylists, mySchedules, loads } = yourLibrary;
    return {
      locations: locationId ? 1 : tell(locations.length, locationLoads, 'locations'),
      zones: placed.length,
      streaming: placed.filter(({ isStreaming }) => isStreaming).length,
      withIssues: placed.filter(({ isZoneNewlyInactive }) => isZoneNewlyInactive).length,
      liked: tell(likedSongs.total, likedSongs.loads, 'list'),
      banned: tell(bannedSongs.total, bannedSongs.loads, 'list'),
      stations: locationId
        ? countDistinct(open.map(({ authorizedStations }) => authorizedStations))
        : tell(myStations.length, loads, 'myStations'),
      playlists: locationId
        ? countDistinct(open.map(({ authorizedPlaylists }) => authorizedPlaylists))
        : tell(myPlaylists.length, loads, 'myPlaylists'),
      schedules: locationId
        ? countDistinct(open.map(({ authorizedSchedules }) => authorizedSchedules))
        : tell(mySchedules.length, loads, 'mySchedules'),
    };
  },
);

export type Share = { value: string; count: number };

/** Counts how many zones have each value, and sorts the values by this number. Zones without a value are left out. */
const countValues = (read: (zone: Zone) => string | null | undefined) =>
  createSelector(
    [selectZones, (_: RootState, locationId: SelectedLocation) => locationId],
    (zones, locationId): Share[] => {
      const counts = new Map<string, number>();
      for (const zone of zones.filter(isOpenTo(locationId))) {
        const value = read(zone);
        if (value) counts.set(value, (counts.get(value) ?? 0) + 1);
      }
      return [...counts]
        .map(([value, count]) => ({ value, count }))
        .sort((one, other) => other.count - one.count);
    },
  );

/** The `source` of a zone with a linked player is a serial number. The chart needs the brand. */
export const selectSourceShares = countValues(({ source, playing, device }) =>
  source === device?.serialNumber ? playing?.source : source,
);
export const selectMediaTypeShares = countValues(({ mediaToPlay }) => mediaToPlay?.type);

/** The colours of more slices would be hard to tell apart. */
const MAX_SLICES = 10;

export function foldSmallShares(shares: Share[], others: string): Share[] {
  if (shares.length <= MAX_SLICES) return shares;
  const rest = shares.slice(MAX_SLICES - 1);
  const count = rest.reduce((sum, each) => sum + each.count, 0);
  return [...shares.slice(0, MAX_SLICES - 1), { value: others, count }];
}
