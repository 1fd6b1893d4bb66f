import { createSelector } from '@reduxjs/toolkit';
import { listFew } from '../../texts/formats';
import type { RootState } from '../store/rootState';
import type { Zone } from './zoneTypes';

export type LocationNames = ReadonlyMap<string | undefined, string>;

type NamedZone = Pick<Zone, 'name' | 'locationId' | 'locationName'>;

/** The names of the locations by their ids. */
export const selectLocationNames = createSelector(
  [({ locations }: RootState) => locations.locations],
  (locations): LocationNames => new Map(locations.map(({ id, location_name }) => [id, location_name.trim()])),
);

export const findLocationName = (zone: NamedZone, names: LocationNames) =>
  zone.locationName?.trim() || names.get(zone.locationId) || undefined;

/** The location's name, if the account has several locations, whose zones often have the same name. */
export const findLocationNameIfSeveral = (zone: NamedZone, names: LocationNames) =>
  names.size > 1 ? findLocationName(zone, names) : undefined;

/** "Terrace (Old Town)" */
export function nameZone(zone: NamedZone, names: LocationNames): string {
  const location = findLocationNameIfSeveral(zone, names);
  return location ? `${zone.name} (${location})` : zone.name;
}

/** Whether the current zone is the only zone of the head office, which isn't in a brand admin's list of locations. */
export function selectIsAtHeadOffice(state: RootState) {
  // At the head office, the top bar doesn't show the zone's name. Most brand admins are there. So this is true until
  // the locations are loaded: otherwise the name would be visible for a moment after each start.
  if (!state.locations.loads.locations?.result) return true;
  const { zones, currentZone } = state.zones;
  const locationNames = selectLocationNames(state);
  const own = zones.filter(({ locationId }) => !locationNames.has(locationId));
  return own.length === 1 && own[0]?.id === currentZone?.id;
}

/** "Terrace (Old Town), Terrace (Harbour), +12 more" */
export function nameZones(state: RootState, zones: readonly Zone[]): string {
  const names = selectLocationNames(state);
  return listFew(zones.map(zone => nameZone(zone, names)));
}
