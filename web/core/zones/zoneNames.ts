import { createSelector } from '@reduxjs/toolkit';
import { listFew } from '../../texts/formats';
import type { RootState } from '../store/rootState';
import type { Zone } from './zoneTypes';

export type LocationNames = ReadonlyMap<string | undefined, string>;

/** By the id of the location. */
export const selectLocationNames = createSelector(
  [({ locations }: RootState) => locations.locations],
  (locations): LocationNames => new Map(locations.map(({ id, location_name }) => [id, location_name.trim()])),
);

export const findLocationName = (zone: Zone, names: LocationNames) =>
  zone.locationName?.trim() || names.get(zone.locationId) || undefined;

/** "Terrace (Old Town), Terrace (Harbour), +12 more": in a chain many zones have the same name. */
export function nameZones(state: RootState, zones: readonly Zone[]): string {
  const names = selectLocationNames(state);
  const isChain = state.locations.locations.length > 1;
  return listFew(
    zones.map(zone => {
      const location = isChain && findLocationName(zone, names);
      return location ? `${zone.name} (${location})` : zone.name;
    }),
  );
}
