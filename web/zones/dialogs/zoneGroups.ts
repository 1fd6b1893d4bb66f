/*
 * Puts zones into groups by location and sorts both levels. One pass collects the groups in a map,
 * then the zones in each are sorted by the caller's comparison and the groups by location name.
 */
import { findLocationName, type LocationNames } from '../../core/zones/zoneNames';
import type { Zone } from '../../core/zones/zoneTypes';

const collator = new Intl.Collator();

/**
 * Can be passed around on its own, because `compare` of a collator is already bound to it.
 */
export const compareTexts = collator.compare;

export type ZoneGroup = { key: string; locationName: string | undefined; zones: Zone[] };

/** Groups zones by location, sorted by name. Zones without a known location are last. */
export function groupByLocation(
  zones: readonly Zone[],
  names: LocationNames,
  compareZones: (zone: Zone, other: Zone) => number,
): ZoneGroup[] {
  const groups = new Map<string, ZoneGroup>();
  for (const zone of zones) {
    const locationName = findLocationName(zone, names);
    // The id comes first, so two locations with one name stay separate. Zones with neither id nor
    // name share the empty key.
    const key = zone.locationId || locationName || '';
    const group = groups.get(key);
    if (group) group.zones.push(zone);
    else groups.set(key, { key, locationName, zones: [zone] });
  }
  // Sorts the arrays created above, so the caller's `zones` keep their order.
  for (const group of groups.values()) group.zones.sort(compareZones);
  // If a name is missing, a named group against an unnamed one gives 0 - 1 = -1 and goes first;
  // two unnamed ones give 0 and keep their order.
  return [...groups.values()].sort(({ locationName: name }, { locationName: other }) =>
    name && other ? compareTexts(name, other) : Number(!name) - Number(!other),
  );
}
